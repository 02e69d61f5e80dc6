/*
 * Keeps a list of rectangles and paints each as a quad of one mesh; Show replaces the list and
 * marks the graphic as changed.
 */
#include "modes/bracket/BracketLines.h"

#include "engine/core/Reflect.h"
#include "engine/graphics/MeshData.h"

REFLECT(BracketLines, Graphic) {}

void BracketLines::Show(std::vector<Rect> all) {
    strokes = std::move(all);
    MarkChanged();
}

void BracketLines::Paint(Painter& painter) {
    if (strokes.empty()) return;
    MeshData& mesh = painter.Add(nullptr);
    for (const Rect& stroke : strokes) mesh.AddQuad(stroke, {0, 0, 1, 1}, {});
}
