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

/// Names come from servers and become paths.
bool IsSound(const std::string& name) {
    return !name.empty() && std::ranges::all_of(name, [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-';
    });
}

} // namespace

void AccessoryController::Init(float newScale) {
    Reset();
    scale = newScale;
}

void AccessoryController::Reset() {
    for (std::size_t type = 0; type < accessories.size(); ++type)
        Unload(static_cast<VexoAccessoryType>(type));
}

void AccessoryController::Equip(const std::string& name) {
    const std::size_t digit = name.find_first_of("0123456789");
    if (digit == name.npos) return;
    for (const auto& [place, type] : TypeOf<VexoAccessoryType>().AsEnum()->values) {
        if (Letters::EqualIgnoringCase(place, name.substr(0, digit)))
            Load(static_cast<VexoAccessoryType>(type), name);
    }
}

void AccessoryController::Load(VexoAccessoryType type, const std::string& name) {
    Unload(type);
    auto* creature = GetComponentInParents<SkeletonFigure>();
    const std::string place = Letters::Lower(NameOf(type)), bone = "@body-" + place;
    if (!creature || !IsSound(name) || creature->GetSkeleton().GetData()->FindBone(bone) < 0) return;
    const std::string path = fmt::format("accessory/{0}/{1}/{1}_SkeletonData", place, name);
    if (Resources::Locate(path + ".json").empty()) return;

    SceneObject* accessory = SceneObject::CreateRect(fmt::format("{}-{}", NameOf(type), name), GetObject());
    accessories[static_cast<std::size_t>(type)] = accessory;
    SkeletonFigure* figure = nullptr;
    if (dynamic_cast<SkeletonGraphic*>(creature)) {
        auto* graphic = accessory->AddComponent<SkeletonGraphic>();
        graphic->isPointerTarget = false;
        figure = graphic;
        int index = 0;
        for (const Ref<SceneObject>& worn : accessories)
            if (worn) worn->SetSiblingIndex(index++);
    } else {
        figure = accessory->AddComponent<SkeletonRenderer>();
    }
    figure->asset = SkeletonAsset::Load(path, scale);
    if (figure->asset && !figure->asset->data->animations.empty())
        figure->animation = figure->asset->data->animations[0].name;
    figure->Initialize();
    auto* follower = accessory->AddComponent<BoneFollower>();
    follower->figure = creature;
    follower->bone = bone;
    follower->Follow();
}

void AccessoryController::Unload(VexoAccessoryType type) {
    Ref<SceneObject>& accessory = accessories[static_cast<std::size_t>(type)];
    if (accessory) accessory->DestroyNow();
    accessory = nullptr;
}

void AccessoryController::OnFrame() {
    if (std::ranges::none_of(accessories, [](const auto& worn) { return worn.Get() != nullptr; })) return;
    auto* creature = GetComponentInParents<SkeletonRenderer>();
    if (!creature) return;
    for (std::size_t type = 0; type < accessories.size(); ++type) {
        auto* figure = accessories[type] ? accessories[type]->GetComponent<SkeletonRenderer>() : nullptr;
        const int order = creature->GetSortingOrder() + static_cast<int>(type);
        if (!figure ||
            (figure->GetSortingOrder() == order && figure->GetSortingLayer() == creature->GetSortingLayer()))
            continue;
        figure->SetSortingLayer(creature->GetSortingLayer());
        figure->SetSortingOrder(order);
    }
}

void VexoAccessoryBehaviour::OnFirstFrame() {
    for (const std::string& name : {cheek, hip, neck, air, ground}) Equip(name);
}
