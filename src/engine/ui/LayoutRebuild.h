#pragma once

class SceneObject;

/// Makes layouts. A tree of layout groups is made in four passes: the widths that all ask for, children
/// first; the widths they get, parents first; then the same for the heights. Marked trees are made in the
/// frame's layout step, each once, so a routine that waits for EndOfFrame() finds every size as it is drawn.
namespace LayoutRebuild {

/// The object asks for another size, or its children changed. Marks the topmost layout group that this can
/// touch.
void Mark(const SceneObject* object);
/// The same for one that has another size: nothing when it got it from the layout that is being made.
void MarkResized(const SceneObject* object);

/// Makes the layouts of the object and of everything below it before the call returns.
void Now(SceneObject* object);

/// Makes what is marked. The frame calls it.
void Run();

} // namespace LayoutRebuild
