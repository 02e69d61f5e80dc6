#pragma once

#include "models/creatures/VexoData.h"
#include "ui/loading/EntryList.h"

#include <vector>

/// A long list of Vexos, one of which is always chosen. Which one is told to the home as OnMyVexosSelectVexo,
/// also when the list changes; 0 when it is empty. Its template is a CommonVexoAvatar.
class HomeMyVexoScroller : public EntryList {
public:
    /// The choice stays while that Vexo is there; else the first one is chosen.
    void SetData(std::vector<VexoData> vexos);
    const std::vector<VexoData>& GetVexos() const { return vexos; }
    /// 0 when there is none.
    int GetSelectedId() const { return selectingId; }

    void SelectVexo(int id);
    /// To the next Vexo (1) or the one before (-1), round and round.
    void VexoStep(int step);

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void ShowLevels();

    std::vector<VexoData> vexos;
    int selectingId = 0;
};
