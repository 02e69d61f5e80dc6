#pragma once

#include "modes/tower/FloorView.h"

class EnumSelector;
class FightButton;
class RewardItemView;

/// The chosen floor, large: what a battle there is worth at each difficulty, and the way into it.
class FloorDetailView : public FloorView {
public:
    /// Offers the first difficulty that isn't won, unless the player is still looking at this floor.
    void Setup(const FloorEntry& entry) override;

    const FloorEntry* GetEntry() const { return GetData().floor ? &GetData() : nullptr; }
    /// The chosen one, such as 1.5.
    double GetDifficulty() const;

private:
    friend Reflection;

    void OnDifficultyChanged(int index);

    Ref<EnumSelector> difficultySelector;
    Ref<Label> winsText;
    Ref<FightButton> buttonFight;
    Ref<SceneObject> panelDefaultReward;
    std::vector<Ref<RewardItemView>> rewardViews;
    Ref<SceneObject> panelBonus;
    std::vector<Ref<RewardItemView>> bonusViews;
    /// Why the fight is closed.
    Ref<Label> lockedText;
};
