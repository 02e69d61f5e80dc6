#pragma once

#include "ui/framework/ViewOf.h"

#include <string>

class DynamicVexoFigure;
class Label;
class LocalizedText;

/// Shows a chimera as an animated figure, with its description. Opened with the chimera's type.
class PvEChimeraDetailView : public ViewOf<int> {
protected:
    void OnEnabled() override;
    void OnBeforeShow(const int& chimeraType) override;

private:
    friend Reflection;

    /// Loads the figure first, since figures of chimeras are only loaded on demand.
    Routine ShowFigure();

    Ref<LocalizedText> txtName;
    Ref<LocalizedText> txtInfo;
    Ref<Label> txtClass;
    Ref<DynamicVexoFigure> figure;

    std::string id;
};
