#pragma once

#include "engine/core/RectTransform.h"

/// Makes layouts: for a tree the wishes of all widths, children first; then all widths, parents first; then
/// the same for the heights. Marked trees are made in the frame's layout step, each once.
namespace LayoutRebuild {

/// The object asks for another size, or its children changed. Marks the topmost layout group that this can
/// touch.
void Mark(const SceneObject* object);

/// Makes the layout of the tree below the object, and of it, before the call returns.
void Now(SceneObject* object);

/// Makes what is marked. The frame calls it.
void Run();

} // namespace LayoutRebuild
