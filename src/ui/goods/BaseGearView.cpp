/*
 * Shows a gear record as an icon with a level, builds its tooltip text from the remote config, and
 * distributes gears among a team. The view keeps a copy of the record, from which the tooltip text
 * is built on demand. The distribution is independent of any view: it works on copies of the
 * store's gears and changes neither the store nor the team.
 */
#include "ui/goods/BaseGearView.h"

#include "app/util/CommonExtensions.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/creatures/TeamData.h"
#include "store/GameServerAPI.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/TooltipSource.h"
#include "ui/framework/UIHelper.h"

#include <fmt/format.h>

#include <algorithm>
#include <numeric>

REFLECT(BaseGearView, Component) {
    FIELD(icon);
    OPTIONAL(levelText);
}

// The record is replaced even if there is no gear. GetTooltipText is then empty, although the old
// icon is still set.
void BaseGearView::Setup(const std::optional<GearRecord>& gear) {
    data = gear;
    if (!gear) return;
    icon->SetSprite(UIHelper::Assets().gearIcons->GetSprite(gear->GetSpriteName()));
    CommonExtensions::SetText(levelText, std::to_string(gear->level));
    CommonExtensions::GetOrAddComponent<TooltipSource>(this)->type = "gear";
}

// A gear can change several stats, so each config entry with its type and level adds a line.
// Increases are coloured as positive, and all other changes as danger.
std::string BaseGearView::GetTooltipText() const {
    if (!data) return "";
    std::string text = data->GetTitle() + "\n";
    for (const GearConfig::StatChange& change : RemoteConfigRoot::Current().gear.stats) {
        if (change.id != data->type || change.level != data->level) continue;
        const std::string stat = LocText::Get("locid.stat." + change.stat, change.stat);
        text += fmt::format("<color={}>{}</color> {}\n", change.change > 0 ? "positive" : "danger",
                            change.GetText(), stat);
    }
    return text;
}

std::map<std::size_t, GearRecord> BaseGearView::AssignGearToTeam(const TeamData& team) {
    // The members choose in the order of their priority, and each takes the best gear that is left.
    std::vector<std::size_t> members(team.fighters.size());
    std::iota(members.begin(), members.end(), 0);
    // Stable, so members with equal priority choose in the order of the team.
    std::ranges::stable_sort(members, std::ranges::greater(),
                             [&](std::size_t i) { return team.fighters[i].gearPriority; });
    // A copy, from which each gear that is taken can be removed.
    std::vector<GearRecord> gears = GameServerAPI::Store()->GetGears()->items;
    std::ranges::stable_sort(gears, std::ranges::greater(), &GearRecord::level);

    std::map<std::size_t, GearRecord> worn;
    for (const std::size_t i : members) {
        const std::string& type = team.fighters[i].gearType;
        // The gears are sorted by falling level, so the first one of the right type is the best.
        // If two members want the same type and levels 5 and 2 are left, the one with the higher
        // priority gets 5 and the other 2.
        const auto best = type.empty() ? gears.end() : std::ranges::find(gears, type, &GearRecord::type);
        if (best == gears.end()) continue;
        // The gear has to be copied before it is erased, as erasing invalidates the iterator.
        worn.emplace(i, *best);
        gears.erase(best);
    }
    return worn;
}
