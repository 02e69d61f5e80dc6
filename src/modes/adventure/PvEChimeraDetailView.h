#pragma once

#include "ui/framework/ViewOf.h"

#include <string>

class DynamicVexoFigure;
class Label;
class LocalizedText;

/// A chimera as it moves, with what is known about it. It is opened with the chimera's type.
class PvEChimeraDetailView : public ViewOf<int> {
protected:
    void OnEnabled() override;
    void OnBeforeShow(const int& chimeraType) override;

private:
    friend Reflection;

    /// Figures of chimeras come with the content, and only when they are asked for.
    Routine ShowFigure();

    Ref<LocalizedText> txtName;
    Ref<LocalizedText> txtInfo;
    Ref<Label> txtClass;
    Ref<DynamicVexoFigure> figure;

    std::string id;
};
