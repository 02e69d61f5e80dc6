/*
 * Each frame, evaluates a tree of conditions on which scene objects are active, and switches the
 * targets to the result and the reverse targets to its opposite. A group combines its own objects
 * and its child groups with one operation and then applies its negation, so conditions can nest to
 * any depth.
 */
#include "ui/widgets/triggers/FollowActive.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

REFLECT(FollowActive::SourceOperation) {
    VALUES(And, Or);
}
REFLECT(FollowActive::SourceGroup) {
    FIELDS(reverse, operation);
    OPTIONAL(sourceObjects);
    FIELDS(sourceGroups);
}
REFLECT(FollowActive::SourceGroupChild, FollowActive::SourceGroup) {}
REFLECT(FollowActive, Component) {
    FIELDS(source);
    OPTIONAL(targets, reverseTargets);
    METHODS(PrintValue);
}

bool FollowActive::SourceGroup::IsActive() const {
    // Only the first entry must be set. A later null counts as inactive: it makes an And false and
    // adds nothing to an Or.
    if (sourceObjects.empty() || !sourceObjects[0])
        throw std::runtime_error("FollowActive.firstSource must have value");
    const auto isObjectActive = [](const Ref<SceneObject>& object) {
        return object && object->IsActiveInTree();
    };
    const auto isGroupActive = [](const SourceGroup& group) { return group.IsActive(); };
    bool isActive = false;
    if (operation == SourceOperation::Or) {
        isActive = std::ranges::any_of(sourceObjects, isObjectActive) ||
                   std::ranges::any_of(sourceGroups, isGroupActive);
    } else {
        isActive = std::ranges::all_of(sourceObjects, isObjectActive) &&
                   std::ranges::all_of(sourceGroups, isGroupActive);
    }
    return isActive != reverse;
}

void FollowActive::OnFrame() {
    for (const auto& target : targets) {
        // The source is evaluated anew for each target, so a target that is itself a source
        // affects the ones after it.
        if (target) target->SetActive(source.IsActive());
    }
    for (const auto& target : reverseTargets) {
        if (target) target->SetActive(!source.IsActive());
    }
}

void FollowActive::PrintValue() const {
    Log::Info("{}", source.IsActive());
}
