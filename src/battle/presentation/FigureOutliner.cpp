/*
 * Moves a figure to the layer that OutlineMaskPass draws for its mode; Off puts it on "Default",
 * whatever layer it was on before.
 */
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
    const char* layer = "Default";
    if (mode == OutlineMode::Highlight) layer = "FighterHighlight";
    if (mode == OutlineMode::Selected) layer = "FighterSelected";
    GetObject()->SetLayer(LayerNumber(layer), true);
    Frame::RequestDrawing();
}
