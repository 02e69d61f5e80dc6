#pragma once

#include "battle/result/BattleRewards.h"
#include "engine/core/Component.h"

class Image;
class Label;

/// Shows how a battle has changed the player's arena score, and the tier for this score.
class ArenaRating : public Component {
public:
    void Show(const BattleRewards::Rating& change);

private:
    friend Reflection;

    /// Called repeatedly while the score counts up or down.
    void ShowScore(float score);
    void ShowTier();

    Ref<Image> tierIcon;
    Ref<Label> eloText;
    Ref<Label> eloGainText;
    Ref<Label> eloLostText;
    Ref<SceneObject> newTier; ///< Shown if the player has reached a higher tier
    int oldScore = 0;
    int shownScore = 0; ///< Between the old and the new score while it counts up or down
};
