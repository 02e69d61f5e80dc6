#include "battle/presentation/effects/VfxEffect.h"

#include "engine/core/Layout.h"
#include "engine/core/Log.h"
#include "engine/core/Reflect.h"
#include "engine/stage/Drawable.h"
#include "engine/stage/ParticlePlayer.h"

REFLECT(VfxEffect, Component) {
    FIELDS(clip);
}

SceneObject* VfxEffect::Make(SceneObject& fighter, const std::string& address, float scale,
                             const Loader& loader) {
    const auto layout = loader ? loader(address) : nullptr;
    if (!layout) {
        Log::Warning("There is no effect {}", address);
        return nullptr;
    }
    SceneObject* made = layout->Create(&fighter);
    made->GetTransform()->SetLocalPosition({});
    made->GetTransform()->SetLocalScale({scale, scale});
    // What names no sorting layer belongs in front of every figure.
    for (Drawable* drawable : made->GetComponentsInChildren<Drawable>(true))
        if (drawable->GetSortingLayer() == "Default") drawable->SetSortingLayer("Effect");
    return made;
}

void VfxEffect::PlayClip(float start, Callback<> onEnd) {
    isTaken = false;
    GetObject()->SetActive(true);
    if (!player) player = GetObject()->AddComponent<ClipPlayer>();
    FindMarks();
    // A clip that another play replaced has its end told as well, but that is none of this play's.
    const int play = ++plays;
    player->Play(clip, {.start = start}, {this, [this, play, onEnd] {
                                              if (play == plays) onEnd();
                                          }});
}

void VfxEffect::FindMarks() {
    marks.clear();
    GetObject()->Walk(true, [this](SceneObject& one) {
        const auto has = [&](const char* mark) { return one.name.find(mark) != std::string::npos; };
        if (has("@scale") || has("@flip"))
            marks.push_back({&one, has("@scaleX"), has("@scaleY"), has("@flipX"), has("@flipY")});
        return false;
    });
}

void VfxEffect::OnLateFrame() {
    // In every frame, since clips set scales too.
    const bool isLeft = GetTransform()->GetScale().x < 0;
    const auto turn = [&](bool isMarked, float scale) {
        if (!isMarked) return scale;
        return isLeft ? std::abs(scale) : -std::abs(scale);
    };
    for (const Mark& mark : marks) {
        if (!mark.object) continue;
        Transform* place = mark.object->GetTransform();
        const Vec2 scale = place->GetLocalScale();
        place->SetLocalScale({turn(mark.scaleX, scale.x), turn(mark.scaleY, scale.y)});
        if (auto* particles = mark.object->GetComponent<ParticlePlayer>()) {
            particles->flipX = mark.flipX && isLeft;
            particles->flipY = mark.flipY && isLeft;
        }
    }
}
