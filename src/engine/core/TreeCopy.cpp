/*
 * Duplicates a tree of scene objects in two passes. The first creates the objects and components
 * and enters each original with its counterpart in `copies`; the second fills in the component
 * members through their type descriptions. They are separate because a member may refer to an
 * object further on in the tree, which must have its counterpart before the reference can be
 * redirected. The OnFieldsSet hooks run after both.
 */
#include "engine/core/TreeCopy.h"

#include "engine/core/SceneObject.h"

#include <algorithm>
#include <unordered_set>

namespace {

/// Whether a type contains references to objects, directly or in its members. Types may contain themselves,
/// so `seen` has those that were tested already.
bool LeadsToObjects(const Type& type, std::unordered_set<const Type*>& seen) {
    // If a class Node has a list of Node, the second visit to Node ends here with false, and its
    // other fields decide the result.
    const bool isNew = seen.insert(&type).second;
    if (!isNew) return false; // its first visit decides
    if (type.AsReference() || type.AsEvent()) return true;
    if (const auto* list = type.AsList()) return LeadsToObjects(*list->element, seen);
    if (const auto* map = type.AsMap()) return LeadsToObjects(*map->element, seen);
    if (const auto* optional = type.AsOptional()) return LeadsToObjects(*optional->element, seen);
    // Other kinds, shared pointers among them, aren't classes and give false, so CopyValue leaves
    // them to the type's own copy function.
    const auto* record = type.AsClass();
    return record && std::any_of(record->AllFields().begin(), record->AllFields().end(),
                                 [&](const auto& field) { return LeadsToObjects(*field->type, seen); });
}

/// Whether values of this type contain references, which a plain copy wouldn't adjust.
bool HasReferences(const Type& type) {
    static std::unordered_map<const Type*, bool> known;
    const auto [result, isNew] = known.try_emplace(&type);
    if (isNew) {
        // The set starts empty for each question, and only the outermost answer is cached: a false
        // from deeper in the search may just mean that the type was visited before.
        std::unordered_set<const Type*> seen;
        result->second = LeadsToObjects(type, seen);
    }
    return result->second;
}

} // namespace

SceneObject* TreeCopy::Make(const SceneObject& original) {
    TreeCopy copy;
    SceneObject* created = copy.CopyObjects(original, nullptr);
    copy.CopyFields(original);
    // The list is made before the first hook runs, since hooks may change the tree.
    for (Component* component : created->GetComponentsInChildren<Component>(true)) {
        // A hook that ran earlier in this loop may have begun to destroy a component further on in
        // the list.
        if (!component->isDestroying) component->CallHook(&Component::OnFieldsSet, "OnFieldsSet");
    }
    return created;
}

SceneObject* TreeCopy::CopyObjects(const SceneObject& original, SceneObject* parent) {
    auto* copy = new SceneObject(original.name);
    copy->tag = original.tag;
    copy->layer = original.layer;
    copy->active = original.active;
    copy->parent = parent;
    if (parent) parent->children.push_back(copy);
    copies[&original] = copy;
    copy->components.reserve(original.components.size());
    for (const Component* component : original.components) {
        auto* created = static_cast<Component*>(component->type->createObject());
        copy->Attach(created, *component->type);
        copies[component] = created;
    }
    if (original.rectTransform) {
        copy->rectTransform->CopyPlacement(*original.rectTransform);
    } else {
        copy->transform->CopyPlacement(*original.transform);
    }
    copy->children.reserve(original.children.size());
    for (const SceneObject* child : original.children) CopyObjects(*child, copy);
    return copy;
}

void TreeCopy::CopyFields(const SceneObject& original) {
    for (const Component* component : original.components) {
        // CopyObjects has copied the placement already.
        if (component == original.transform) continue;
        // A class no larger than Component is taken to add no members, so a missing description
        // would lose nothing.
        const bool hasOwnMembers = component->type->size > sizeof(Component);
        if (hasOwnMembers) component->type->LogIfNotReflected();
        // Field offsets count from the start of the complete object. dynamic_cast to void* finds
        // it even if Component isn't the first base.
        CopyMembers(*component->type, dynamic_cast<void*>(copies.at(component)),
                    dynamic_cast<const void*>(component));
    }
    for (const SceneObject* child : original.children) CopyFields(*child);
}

Object* TreeCopy::CopyOrSame(Object* original) const {
    const auto found = copies.find(original);
    // Null and objects outside the copied tree aren't in the map, so such references stay as they
    // are.
    return found == copies.end() ? original : found->second;
}

void TreeCopy::CopyValue(const Type& type, void* to, const void* from) {
    // Without references, whole lists and records are copied in one call. A value whose type has
    // no copy function keeps what its constructor gave it.
    if (!HasReferences(type)) {
        if (type.copy) type.copy(to, from);
        return;
    }
    if (const auto* reference = type.AsReference()) {
        reference->Set(to, CopyOrSame(reference->Get(from)));
    } else if (const auto* event = type.AsEvent()) {
        CopyBindings(*event, to, from);
    } else if (const auto* list = type.AsList()) {
        // The elements must exist before At can return their addresses.
        list->Resize(to, list->Count(from));
        for (std::size_t i = 0; i < list->Count(from); ++i)
            CopyValue(*list->element, list->At(to, i), list->At(from, i));
    } else if (const auto* map = type.AsMap()) {
        // The constructor may have added entries that the original doesn't have.
        map->Clear(to);
        for (std::size_t i = 0; i < map->Count(from); ++i) {
            const auto [key, value] = map->At(from, i);
            // Add takes keys only as text, so each key goes through its text form. An entry whose
            // key Add refuses is left out.
            if (void* copy = map->Add(to, map->key->ToText(key))) CopyValue(*map->element, copy, value);
        }
    } else if (const auto* optional = type.AsOptional()) {
        if (const void* inner = optional->Get(from)) {
            CopyValue(*optional->element, optional->Emplace(to), inner);
        } else {
            optional->Reset(to);
        }
    } else {
        // The type has references and isn't of a kind handled above, so it must be a class.
        CopyMembers(*type.AsClass(), to, from);
    }
}

void TreeCopy::CopyBindings(const EventType& type, void* to, const void* from) {
    // `to` is a part of a new object, so it has no bindings yet.
    for (Binding binding : type.GetBindings(from)) {
        // The loop works on its own copy of the binding, so the original event keeps its target.
        binding.target = CopyOrSame(binding.target);
        for (Any& argument : binding.arguments) {
            const auto* object = argument.As<Ref<Object>>();
            if (object) argument = Ref<Object>(CopyOrSame(object->Get()));
        }
        type.Bind(to, std::move(binding));
    }
}

void TreeCopy::CopyMembers(const ClassType& type, void* to, const void* from) {
    for (const auto& field : type.AllFields()) {
        // The offset leads to the base class that declares the field, and In from there to the field itself.
        void* toBase = static_cast<char*>(to) + field.offset;
        const void* fromBase = static_cast<const char*>(from) + field.offset;
        // A property has a negative offset, from which In would compute an address outside the
        // object.
        if (field->IsProperty()) {
            field->copyProperty(toBase, fromBase);
        } else {
            CopyValue(*field->type, field->In(toBase), field->In(fromBase));
        }
    }
}
