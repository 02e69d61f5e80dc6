#pragma once

#include "modes/tower/FloorView.h"

class EnumSelector;
class FightButton;
class RewardItemView;

/// The chosen floor in detail: its enemies, the rewards for each difficulty, and the button to fight.
class FloorDetailView : public FloorView {
public:
    /// Selects the first difficulty that isn't won. Keeps the selection if the same floor is shown again and
    /// the player hasn't won another difficulty there.
    void Setup(const FloorEntry& entry) override;

    const FloorEntry* GetEntry() const { return GetData().floor ? &GetData() : nullptr; }
    /// Returns the selected difficulty, such as 1.5.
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
    /// Says why the player can't fight yet.
    Ref<Label> lockedText;
};
