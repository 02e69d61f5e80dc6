/*
 * Dresses a creature with skeleton figures that follow its bones. Equip derives the place from the
 * accessory's name, and Load checks the name, bone and file before it creates a child object with
 * the figure. The array accessories has one slot per place, so a new accessory replaces the one
 * worn there. Drawing order follows the slots: on a canvas through the order of siblings,
 * elsewhere through sorting orders that OnFrame keeps in step with the creature.
 */
#include "mixer/AccessoryController.h"

#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Letters.h"
#include "engine/stage/BoneFollower.h"
#include "engine/stage/SkeletonRenderer.h"
#include "engine/ui/SkeletonGraphic.h"

#include <algorithm>
#include <fmt/format.h>

REFLECT(VexoAccessoryType) {
    VALUES(None, Cheek, Hip, Neck, Air, Ground);
}
REFLECT(AccessoryController, Component) {
    FIELDS(scale);
}
REFLECT(VexoAccessoryBehaviour, AccessoryController) {
    FIELDS(air, cheek, ground, hip, neck);
}

namespace {

/// Names come from servers and become parts of paths, so they may only contain letters, digits and "-".
bool IsSafeName(const std::string& name) {
    // Without "." and "/", a name can't lead to another folder.
    return !name.empty() && std::ranges::all_of(name, [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-';
    });
}

// The figure must be of the creature's kind: a graphic on a canvas, a renderer elsewhere.
SkeletonFigure* AddFigure(SceneObject& accessory, bool isOnCanvas) {
    if (!isOnCanvas) return accessory.AddComponent<SkeletonRenderer>();
    auto* graphic = accessory.AddComponent<SkeletonGraphic>();
    graphic->isPointerTarget = false;
    return graphic;
}

} // namespace

// Takes off everything worn, as the scale is applied only when an accessory is loaded. Callers
// equip again afterwards.
void AccessoryController::Init(float newScale) {
    Reset();
    scale = newScale;
}

void AccessoryController::Reset() {
    for (std::size_t type = 0; type < accessories.size(); ++type)
        Unload(static_cast<VexoAccessoryType>(type));
}

void AccessoryController::Equip(const std::string& name) {
    // A name begins with the place where the accessory is worn, followed by a number.
    const std::size_t digit = name.find_first_of("0123456789");
    // For "cheek12", the digit is at index 5 and "cheek" is compared with the names of the places.
    // A name without a digit is ignored.
    if (digit == name.npos) return;
    for (const auto& [place, type] : TypeOf<VexoAccessoryType>().AsEnum()->values) {
        if (Letters::EqualIgnoringCase(place, name.substr(0, digit)))
            Load(static_cast<VexoAccessoryType>(type), name);
    }
}

void AccessoryController::Load(VexoAccessoryType type, const std::string& name) {
    // Happens before the checks, so a name that fails them leaves the place empty.
    Unload(type);
    auto* creature = GetComponentInParents<SkeletonFigure>();
    const std::string place = Letters::Lower(NameOf(type));
    const std::string bone = "@body-" + place;
    if (!creature || !IsSafeName(name) || creature->GetSkeleton().GetData()->FindBone(bone) < 0) return;
    // The name "hip3" leads to the bone "@body-hip" and the path
    // "accessory/hip/hip3/hip3_SkeletonData".
    const std::string path = fmt::format("accessory/{0}/{1}/{1}_SkeletonData", place, name);
    if (Resources::Locate(path + ".json").empty()) return;

    SceneObject* accessory = SceneObject::CreateRect(fmt::format("{}-{}", NameOf(type), name), GetObject());
    accessories[static_cast<std::size_t>(type)] = accessory;
    const bool isOnCanvas = dynamic_cast<SkeletonGraphic*>(creature);
    SkeletonFigure* figure = AddFigure(*accessory, isOnCanvas);
    // Needs the new object in its slot already, as the order is taken from there.
    if (isOnCanvas) SortOnCanvas();
    figure->asset = SkeletonAsset::Load(path, scale);
    if (figure->asset && !figure->asset->data->animations.empty())
        figure->animation = figure->asset->data->animations[0].name;
    // The asset and its first animation have to be chosen before this call.
    figure->Initialize();
    auto* follower = accessory->AddComponent<BoneFollower>();
    follower->figure = creature;
    follower->bone = bone;
    follower->Follow();
}

// Counts only occupied slots: if two are in use, their objects get the indices 0 and 1.
void AccessoryController::SortOnCanvas() {
    int index = 0;
    for (const Ref<SceneObject>& worn : accessories) {
        if (!worn) continue;
        worn->SetSiblingIndex(index);
        ++index;
    }
}

void AccessoryController::Unload(VexoAccessoryType type) {
    Ref<SceneObject>& accessory = accessories[static_cast<std::size_t>(type)];
    if (accessory) accessory->DestroyNow();
    accessory = nullptr;
}

void AccessoryController::OnFrame() {
    const bool wearsAny =
        std::ranges::any_of(accessories, [](const auto& worn) { return worn.Get() != nullptr; });
    if (!wearsAny) return;
    // Finds nothing for a creature on a canvas, where the order of siblings is enough.
    auto* creature = GetComponentInParents<SkeletonRenderer>();
    if (!creature) return;
    for (std::size_t type = 0; type < accessories.size(); ++type) {
        auto* figure = accessories[type] ? accessories[type]->GetComponent<SkeletonRenderer>() : nullptr;
        if (!figure) continue;
        // With the creature at order 10, the accessory in slot 3 gets 13. The creature's order and
        // layer may change at any time, so they are compared in each frame and written only if
        // they differ.
        const int order = creature->GetSortingOrder() + static_cast<int>(type);
        const std::string& layer = creature->GetSortingLayer();
        if (figure->GetSortingOrder() == order && figure->GetSortingLayer() == layer) continue;
        figure->SetSortingLayer(layer);
        figure->SetSortingOrder(order);
    }
}

void VexoAccessoryBehaviour::OnFirstFrame() {
    // The name decides the place, not the field: "hip3" in the field air is worn at the hip.
    for (const std::string& name : {cheek, hip, neck, air, ground}) Equip(name);
}
