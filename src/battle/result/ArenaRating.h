#pragma once

#include "battle/result/BattleRewards.h"
#include "engine/core/Component.h"

class Image;
class Label;

/// The player's score in the arena as a battle has changed it, and the tier that it means.
class ArenaRating : public Component {
public:
    void Show(const BattleRewards::Rating& change);

private:
    friend Reflection;

    /// On the way from the old score to the new one.
    void ShowScore(float score);
    void ShowTier();

    Ref<Image> tierIcon;
    Ref<Label> eloText;
    Ref<Label> eloGainText;
    Ref<Label> eloLostText;
    Ref<SceneObject> newTier; ///< for who has reached a higher one
    int oldScore = 0;
    int shownScore = 0; ///< between the old and the new one while it counts up or down
};
