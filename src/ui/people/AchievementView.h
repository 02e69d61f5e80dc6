#pragma once

#include "engine/core/Component.h"
#include "models/GameProfile.h"

#include <optional>

class Image;
class Label;

/// A badge that a player has earned.
class AchievementView : public Component {
public:
    /// Hidden without one.
    void Setup(const GameProfile::Achievement* achievement);
    const std::optional<GameProfile::Achievement>& GetData() const { return data; }

    /// Rocks it until it is told to stop: the player may choose it.
    void Shake();
    void StopShaking();

    /// For layouts.
    void OnClick() { onClick(this); }
    Event<AchievementView*> onClick;

private:
    friend Reflection;

    Ref<Image> image;
    Ref<Label> title;
    Ref<Label> desc;
    std::optional<GameProfile::Achievement> data;
};
