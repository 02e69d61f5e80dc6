#pragma once

class Component;
class SceneObject;

/// Keeps destroyed objects in memory until the frame ends, since code on the stack may still use them.
namespace Graveyard {

void Bury(SceneObject* object);
void Bury(Component* component);
void DestroyAtEndOfFrame(SceneObject* object);

/// Destroys the objects that were passed to DestroyAtEndOfFrame, then frees all buried ones.
void Clear();

} // namespace Graveyard
