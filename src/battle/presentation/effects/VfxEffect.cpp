/*
 * Creates effects from layouts, plays their clips and corrects the mirroring of marked objects.
 * Create attaches the effect to a fighter. PlayClip activates it, collects its marks and starts
 * the clip; from then on, OnLateFrame adjusts the marked objects after the clip has moved them.
 */
#include "battle/presentation/effects/VfxEffect.h"

#include "engine/core/Layout.h"
#include "engine/core/Log.h"
#include "engine/core/Reflect.h"
#include "engine/stage/Drawable.h"
#include "engine/stage/ParticlePlayer.h"

REFLECT(VfxEffect, Component) {
    FIELDS(clip);
}

SceneObject* VfxEffect::Create(SceneObject& fighter, const std::string& address, float scale,
                               const Loader& loader) {
    // A loader that isn't set counts as a missing layout, so callers must expect null.
    const auto layout = loader ? loader(address) : nullptr;
    if (!layout) {
        Log::Warning("Can't create effect {}: it has no layout", address);
        return nullptr;
    }
    SceneObject* effect = layout->Create(&fighter);
    effect->GetTransform()->SetLocalPosition({});
    effect->GetTransform()->SetLocalScale({scale, scale});
    // By default, effects are drawn in front of all figures.
    for (Drawable* drawable : effect->GetComponentsInChildren<Drawable>(true))
        if (drawable->GetSortingLayer() == "Default") drawable->SetSortingLayer("Effect");
    return effect;
}

void VfxEffect::PlayClip(float start, Callback<> onEnd) {
    isReserved = false;
    GetObject()->SetActive(true);
    if (!player) player = GetObject()->AddComponent<ClipPlayer>();
    FindMarks();
    // ClipPlayer also reports the end of a clip that was replaced. Calling `onEnd` then would end the effect
    // while the new clip is playing.
    ++playCount;
    // Example: the first play remembers 1. If the effect is restarted, playCount becomes 2, and
    // the late report of the first play is ignored.
    const auto endOwnPlay = [this, ownPlay = playCount, onEnd] {
        if (ownPlay == playCount) onEnd();
    };
    player->Play(clip, {.start = start}, {this, endOwnPlay});
}

void VfxEffect::FindMarks() {
    marks.clear();
    const auto addMark = [this](SceneObject& object) {
        const auto has = [&](const char* mark) { return object.name.find(mark) != std::string::npos; };
        // One name can have several marks: "ring @scaleX @flipY" sets scaleX and flipY. Objects
        // without marks aren't stored, which keeps the work in each frame small.
        if (has("@scale") || has("@flip"))
            marks.push_back({.object = &object,
                             .scaleX = has("@scaleX"),
                             .scaleY = has("@scaleY"),
                             .flipX = has("@flipX"),
                             .flipY = has("@flipY")});
        return false; // continues with the next object
    };
    constexpr bool withInactive = true;
    GetObject()->Walk(withInactive, addMark);
}

void VfxEffect::OnLateFrame() {
    // Needed in every frame, because clips set scales, too.
    const bool isLeft = GetTransform()->GetScale().x < 0;
    // Example for "@scaleX" with a scale of 1: on the left, the fighter's -1 times 1 gives -1; on
    // the right, 1 times -1 gives -1 as well. The absolute value makes this repeatable, since the
    // scale may still be the result of the previous frame.
    const auto getScale = [&](bool isMarked, float scale) {
        if (!isMarked) return scale;
        return isLeft ? std::abs(scale) : -std::abs(scale);
    };
    for (const Mark& mark : marks) {
        if (!mark.object) continue;
        Transform* transform = mark.object->GetTransform();
        const Vec2 scale = transform->GetLocalScale();
        transform->SetLocalScale({getScale(mark.scaleX, scale.x), getScale(mark.scaleY, scale.y)});
        if (auto* particles = mark.object->GetComponent<ParticlePlayer>()) {
            // Particles are flipped by their own flags. Both are assigned in each frame, so they
            // are cleared again if the effect is no longer mirrored.
            particles->flipX = mark.flipX && isLeft;
            particles->flipY = mark.flipY && isLeft;
        }
    }
}
