#pragma once

#include <cstddef>
#include <unordered_map>

class Object;
class SceneObject;
struct ClassType;
struct EventType;
struct Type;

/// Copies a tree of scene objects, using the descriptions of its components (see Reflect.h).
struct TreeCopy {
    /// The copy doesn't belong to a scene yet.
    static SceneObject* Make(const SceneObject& original);

private:
    SceneObject* CopyObjects(const SceneObject& original, SceneObject* parent);
    void CopyFields(const SceneObject& original);
    /// Copies a value. References to objects of the original tree are replaced by references to their copies.
    void CopyValue(const Type& type, void* to, const void* from);
    void CopyBindings(const EventType& type, void* to, const void* from);
    void CopyMembers(const ClassType& type, void* to, const void* from);
    Object* CopyOrSame(Object* original) const;

    std::unordered_map<const Object*, Object*> copies;
};
