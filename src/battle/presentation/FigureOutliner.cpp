#include "battle/presentation/FigureOutliner.h"

#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

REFLECT(OutlineMode) {
    VALUES(Off, Highlight, Selected);
}
REFLECT(FigureOutliner, Component) {
    METHODS(Toggle);
}

void FigureOutliner::Toggle(OutlineMode mode) {
    const char* layer = mode == OutlineMode::Highlight  ? "FighterHighlight"
                        : mode == OutlineMode::Selected ? "FighterSelected"
                                                        : "Default";
    GetObject()->SetLayer(LayerNumber(layer), true);
    Frame::RequestDrawing();
}
