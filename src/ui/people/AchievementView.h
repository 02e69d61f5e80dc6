#pragma once

#include "engine/core/Component.h"
#include "models/GameProfile.h"

#include <optional>

class Image;
class Label;

/// A badge that a player has earned.
class AchievementView : public Component {
public:
    /// Hides the badge if the achievement is null.
    void Setup(const GameProfile::Achievement* achievement);
    const std::optional<GameProfile::Achievement>& GetData() const { return data; }

    /// Rocks the badge until StopShaking is called, to show that the player can pick it.
    void Shake();
    void StopShaking();

    /// Called by layouts.
    void OnClick() { onClick(this); }
    Event<AchievementView*> onClick;

private:
    friend Reflection;

    Ref<Image> image;
    Ref<Label> title;
    Ref<Label> desc;
    std::optional<GameProfile::Achievement> data;
};
