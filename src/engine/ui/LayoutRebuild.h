#pragma once

class SceneObject;

/// Lays out trees of layout groups, in four passes: the requested widths, children first; the assigned
/// widths, parents first; then the same for the heights. Marked trees are laid out once, in the frame's
/// layout step. So a routine that waits for EndOfFrame() finds all sizes as they are drawn.
namespace LayoutRebuild {

/// Call if the object requests another size or its children have changed. Marks the topmost layout group that
/// may be affected.
void Mark(const SceneObject* object);
/// Call if the object's size has changed. Does nothing if the current layout has changed it.
void MarkResized(const SceneObject* object);

/// Lays out the object and everything below it before the call returns.
void Now(SceneObject* object);

/// Lays out everything that is marked. Called in the frame's layout step.
void Run();

} // namespace LayoutRebuild
