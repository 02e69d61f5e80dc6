/*
 * Extends the floor view with a choice of difficulty and shows what depends on it: wins, rewards,
 * and whether the player can fight. Setup fills the selector and then calls OnDifficultyChanged,
 * which also handles later changes by the player. Difficulties are passed around as indexes into
 * the floor's list; only GetDifficulty turns the index into the actual value.
 */
#include "modes/tower/FloorDetailView.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/NumberText.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "matchmaking/views/FightButton.h"
#include "ui/framework/UIHelper.h"
#include "ui/goods/RewardItemView.h"
#include "ui/widgets/choices/EnumSelector.h"

#include <algorithm>

REFLECT(FloorDetailView, FloorView) {
    FIELDS(difficultySelector, winsText, buttonFight, panelDefaultReward, rewardViews, panelBonus, bonusViews,
           lockedText);
    METHODS(OnDifficultyChanged);
}

using namespace CommonExtensions;

static void Show(std::vector<Ref<RewardItemView>>& views, const std::vector<RewardInfo>& rewards) {
    UIHelper::ResizeListEntries(views, static_cast<int>(std::ssize(rewards)));
    for (std::size_t i = 0; i < rewards.size(); ++i) views[i]->Setup(rewards[i]);
}

void FloorDetailView::Setup(const FloorEntry& entry) {
    static constexpr LocText::Text difficulty{"locid.tower.difficulty", "Difficulty {N}"};
    // If this floor is shown again, keep the player's choice, unless a win has unlocked the next difficulty.
    const FloorEntry* old = GetEntry();
    // `old` points to the entry that FloorView::Setup overwrites, so the comparison and the choice
    // have to be made before that call.
    const bool isSame = old && old->towerID == entry.towerID && old->floor->index == entry.floor->index &&
                        old->CountWonDifficulties() == entry.CountWonDifficulties();
    // The number of won difficulties is also the index of the first one still to win: with one of
    // three won, index 1 is chosen.
    const int chosen = isSame ? difficultySelector->GetValue() : entry.CountWonDifficulties();
    FloorView::Setup(entry);
    std::vector<OptionData> options;
    for (const double value : entry.floor->difficulties)
        options.push_back({.text = difficulty({NumberText::Plain(value)})});
    // If all three difficulties are won, the choice of 3 is limited to index 2. A floor without
    // difficulties gives 0 rather than -1.
    const int last = std::max(static_cast<int>(std::ssize(options)) - 1, 0);
    difficultySelector->Setup(std::move(options), std::min(chosen, last));
    // Another floor can have the same index selected, so the details are filled here without
    // relying on a change of the selector.
    OnDifficultyChanged(difficultySelector->GetValue());
}

// Needs a floor to be set. If the floor lists no difficulty at the selected index, the result is
// 1.
double FloorDetailView::GetDifficulty() const {
    const std::vector<double>& all = GetData().floor->difficulties;
    const int index = difficultySelector->GetValue();
    return index < std::ssize(all) ? all[static_cast<std::size_t>(index)] : 1;
}

void FloorDetailView::OnDifficultyChanged(int index) {
    static constexpr LocText::Text wins{"locid.tower.wins", "Wins: {N}"};
    static constexpr LocText::Text belowFirst{"locid.tower.locked.floor", "Win the floor below first."};
    static constexpr LocText::Text easierFirst{"locid.tower.locked.difficulty",
                                               "Beat the previous difficulty first."};
    const FloorEntry& entry = GetData();
    const TowerFloor& floor = *entry.floor;
    const bool isOpen = entry.IsOpen(index);
    buttonFight->SetAvailable(isOpen);
    SetActive(winsText, isOpen);
    winsText->SetText(wins({entry.GetWins(index)}));
    SetActive(lockedText, !isOpen);
    // On an unlocked floor only an unbeaten easier difficulty can be in the way. Otherwise the
    // floor itself is locked.
    lockedText->SetText(entry.isUnlocked ? easierFirst() : belowFirst());

    // There may be fewer reward lists than difficulties. An index beyond them gives no rewards,
    // which hides the panel.
    const auto rewards = index < std::ssize(floor.defaultRewards)
                             ? floor.defaultRewards[static_cast<std::size_t>(index)].rewards
                             : std::vector<RewardInfo>();
    SetActive(panelDefaultReward, !rewards.empty());
    Show(rewardViews, rewards);
    // The bonus belongs to the floor, not to a difficulty, so a win at any difficulty hides it.
    SetActive(panelBonus, entry.CountWonDifficulties() == 0 && !floor.firstWinBonuses.empty());
    Show(bonusViews, floor.firstWinBonuses);
}
