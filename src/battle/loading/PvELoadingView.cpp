#include "battle/loading/PvELoadingView.h"

#include "battle/loading/PvETipView.h"
#include "battle/net/CardBattleStage.h"
#include "engine/core/Random.h"
#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"
#include "engine/data/JsonRecord.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"
#include "engine/platform/Preferences.h"
#include "models/LocalPlayerProfile.h"
#include "models/TipDatas.h"
#include "models/creatures/TeamData.h"
#include "ui/creatures/TeamAvatarView.h"
#include "ui/figures/DynamicVexoFigure.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

REFLECT(PvELoadingView, BaseLoadingView) {
    FIELDS(dynamicFigures, tipView);
}

void PvELoadingView::OnFirstFrame() {
    const auto stage = LocalPlayerProfile::Instance()->GetCardBattleStage<CardBattleStage>();
    if (!stage || !stage->battleGameInfo) return;
    std::size_t shown = 0;
    for (const FighterSnapShot& fighter : stage->battleGameInfo->fighters) {
        if (fighter.teamId != stage->battleGameInfo->firstTeamId || shown == dynamicFigures.size()) continue;
        DynamicVexoFigure& figure = *dynamicFigures[shown];
        ++shown;
        if (fighter.customGenes.empty()) {
            TeamAvatarView::ShowMember(figure, {.fighterId = fighter.id});
        } else {
            figure.SetDataCustom(fighter.id, fighter.customGenes);
        }
    }
    ShowRandomTip();
}

/// Returns the tips that haven't been shown in this cycle. `stored` lists those that have been, as in ",3,0".
static std::vector<std::string> FindFreshTips(std::vector<std::string> tips, std::string_view stored) {
    const std::vector<std::string_view> entries = Letters::Split(stored, ',');
    for (std::size_t i = 1; i < entries.size(); ++i) { // the first entry is empty
        const int place = NumberText::Parse<int>(entries[i]).value_or(0);
        // Each number is an index into the tips that were left at the time.
        if (place >= 0 && place < std::ssize(tips)) tips.erase(tips.begin() + place);
    }
    return tips;
}

void PvELoadingView::ShowRandomTip() {
    constexpr const char* indexKey = "pve_tip_index";
    std::vector<std::string> tips;
    const std::string config = Resources::Read(UIHelper::Assets().tipConfig).value_or("{}");
    for (const TipData& tip : JsonRecord::Read<TipDatas>(config).value_or(TipDatas()).tips)
        tips.push_back(tip.asset2d);
    if (tips.empty()) return;

    const std::string stored = Preferences::GetText(indexKey);
    const auto shownCount = std::ranges::count(stored, ','); // one comma for each tip of this cycle
    // The last tip of a cycle is drawn from all tips, so it may be one that has been shown already.
    const bool isNewCycle = shownCount + 1 >= std::ssize(tips);
    if (!isNewCycle) tips = FindFreshTips(std::move(tips), stored);
    const int place = Random::Int(0, static_cast<int>(tips.size())); // less than the size
    tipView->SetData(tips[static_cast<std::size_t>(place)]);
    Preferences::SetText(indexKey, isNewCycle ? "" : fmt::format("{},{}", stored, place));
}
