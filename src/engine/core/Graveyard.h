#pragma once

class Component;
class SceneObject;

/// Destroyed objects rest here until the frame has ended, so that code on the stack never touches freed
/// memory.
namespace Graveyard {

void Bury(SceneObject* object);
void Bury(Component* component);
void DestroyAtEndOfFrame(SceneObject* object);

/// Destroys what was left for the end of the frame, and frees everything buried before this call.
void Clear();

} // namespace Graveyard
