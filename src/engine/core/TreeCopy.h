#pragma once

#include <cstddef>
#include <unordered_map>

class Object;
class SceneObject;
struct ClassType;
struct Type;

/// Copies a tree of scene objects by the descriptions of its components.
struct TreeCopy {
    /// The copy belongs to no scene yet.
    static SceneObject* Make(const SceneObject& original);

private:
    SceneObject* CopyObjects(const SceneObject& original, SceneObject* parent);
    void CopyFields(const SceneObject& original);
    /// Copies a value and turns references to the original tree into ones to the copy.
    void CopyValue(const Type& type, void* to, const void* from);
    void CopyMembers(const ClassType& type, void* to, const void* from);
    Object* CopyOrSame(Object* original) const;

    std::unordered_map<const Object*, Object*> copies;
};
