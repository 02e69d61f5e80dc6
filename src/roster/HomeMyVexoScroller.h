#pragma once

#include "models/creatures/VexoData.h"
#include "ui/loading/EntryList.h"

#include <vector>

/// A long list of Vexos, one of which is always selected. It reports the selection through HomeEvents as
/// OnMyVexosSelectVexo, also when the list changes; the ID is 0 if the list is empty. The row template has to
/// be a CommonVexoAvatar.
class HomeMyVexoScroller : public EntryList {
public:
    /// Keeps the selection if that Vexo is still in the list. Otherwise selects the first one.
    void SetData(std::vector<VexoData> vexos);
    const std::vector<VexoData>& GetVexos() const { return vexos; }
    /// Returns 0 if the list is empty.
    int GetSelectedId() const { return selectingId; }

    void SelectVexo(int id);
    /// Selects the next (1) or previous (-1) Vexo. Wraps around at the ends.
    void VexoStep(int step);

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void ShowLevels();

    std::vector<VexoData> vexos;
    int selectingId = 0;
};
