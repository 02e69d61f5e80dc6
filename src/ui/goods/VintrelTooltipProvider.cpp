/*
 * Turns the source of a tooltip into its text. GetTooltips goes through a chain of cases in which
 * the first match returns: a reward view on the source, then untyped data, then the source's type,
 * with currency as the last case. A source that matches no case, or whose view has no data yet,
 * gives an empty list. Rewards and currencies share DescribeCurrency, so both word their amounts
 * alike.
 */
#include "ui/goods/VintrelTooltipProvider.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "localization/LocText.h"
#include "localization/texts/TooltipTexts.h"
#include "models/PlayerStatData.h"
#include "models/economy/ArtifactsData.h"
#include "models/economy/ChestRewardIds.h"
#include "store/GameServerAPI.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/TooltipCardView.h"
#include "ui/framework/TooltipSource.h"
#include "ui/goods/BaseGearView.h"
#include "ui/goods/CurrencyView.h"
#include "ui/goods/RewardItemView.h"
#include "ui/people/AchievementView.h"
#include "ui/people/BannerView.h"

#include <map>

REFLECT(VintrelTooltipProvider, TooltipProvider) {}

namespace {

// The values are called only when a tooltip is requested, not when the map is built. The keys are
// views of string literals, which live as long as the program.
const std::map<std::string_view, LocText::Text> modes = {
    {"tower", LocText::Tooltip::Tower},           {"coliseum", LocText::Tooltip::Coliseum},
    {"arena", LocText::Tooltip::Arena},           {"mini_tour", LocText::Tooltip::MiniTour},
    {"tournament", LocText::Tooltip::Tournament}, {"leaderboard", LocText::Tooltip::Leaderboard},
    {"adventure", LocText::Tooltip::Adventure},   {"battle_pass", LocText::Tooltip::BattlePass},
};

std::string DescribeCurrency(const CurrencyAmount& shown) {
    // Without a positive amount, the currency is named instead, in capitals, so an amount of 0
    // never appears as a number.
    return shown.amount > 0 ? CurrencyView::ToString(shown) : Letters::Upper(CurrencyView::NameOf(shown.id));
}

std::string DescribeReward(const RewardInfo& reward) {
    const auto& [id, amount] = reward.itemInfo;
    // Battles list a won chest as a currency.
    if (reward.itemType == RewardItemType::currency && id != ChestRewardIds::zlt_chest)
        return DescribeCurrency(CurrencyAmount{id, static_cast<double>(amount)}.ToDisplay());
    // Only the id is passed on, so the amount of an artifact reward doesn't appear in its tooltip.
    if (reward.itemType == RewardItemType::artifact) return ArtifactItem{.id = id}.GetTooltipText();
    // A chest that is listed as a currency gets here too, and is named like the other items. An
    // amount of 3 gives "3 " and the name, an amount of 0 the name alone.
    const std::string name = RewardItemView::GetName(reward);
    return amount > 0 ? CommonExtensions::FormatShortNumber(amount) + " " + name : name;
}

} // namespace

std::vector<std::string> VintrelTooltipProvider::GetTooltips(const TooltipSource& source) const {
    // This comes before the checks of the type, so a reward view decides the text whatever type
    // the source has.
    if (const auto* view = source.GetComponent<RewardItemView>()) return {DescribeReward(view->reward)};
    // The data is both the key and the fallback, so a text that isn't a key is shown as it stands.
    if (source.type.empty() && !source.data.empty()) return {LocText::Get(source.data, source.data)};
    if (const auto mode = modes.find(source.type); mode != modes.end()) return {mode->second()};
    if (source.type == RewardItemType::artifact) return {ArtifactItem{.id = source.data}.GetTooltipText()};
    if (source.type == "gear") {
        const auto* gear = source.GetComponent<BaseGearView>();
        if (!gear || !gear->GetData()) return {};
        return {gear->GetTooltipText()};
    }
    if (source.type == "my_reputation") return Reputation();
    if (source.type == "banner") {
        const auto* banner = source.GetComponent<BannerView>();
        if (!banner || banner->GetId().empty()) return {};
        return {Letters::Upper(banner->GetId())};
    }
    if (source.type == "achievement") {
        const auto* badge = source.GetComponent<AchievementView>();
        if (!badge || !badge->GetData()) return {};
        return {"<color=#FFC23B>" + badge->GetData()->GetName() + "</color>\n" + badge->GetData()->GetDesc()};
    }
    // The pointer stays null for types that no case above has handled, so they end in the empty
    // list just like a currency view without an id.
    const auto* currency = source.type == "currency" ? source.GetComponent<CurrencyView>() : nullptr;
    if (!currency || currency->IdView().empty()) return {};
    // The view's amount is used as it is, whereas DescribeReward first converts its amount with
    // ToDisplay.
    return {DescribeCurrency({currency->IdView(), currency->AmountView()})};
}

std::vector<std::string> VintrelTooltipProvider::Reputation() {
    // The player's stat is read without a check, so the store must have it before this is called.
    const int reputation = GameServerAPI::Store()->GetPlayerStat()->reputation;
    const ReputationConfig::Range* range = RemoteConfigRoot::Current().reputation.Find(reputation);
    if (!range) return {};
    return {range->GetName() + "\n" + range->GetDesc()};
}

std::vector<TooltipCardInfo> VintrelTooltipProvider::GetCards(const TooltipSource&) const {
    return {};
}
