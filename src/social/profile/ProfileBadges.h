#pragma once

#include "engine/core/Component.h"
#include "models/GameProfile.h"

class AchievementView;
class Label;

/// The part of a profile that shows the player's best badge of each category.
class ProfileBadges : public Component {
public:
    void Fill(const std::vector<GameProfile::Achievement>& achievements);

private:
    friend Reflection;

    Ref<Label> textCollected;
    Ref<AchievementView> achievementTemplate;
    std::vector<Ref<AchievementView>> achievementViews;
    /// Shown if there are no badges.
    Ref<SceneObject> noBadges;
};
