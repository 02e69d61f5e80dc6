/*
 * Reduces a player's achievements to one for each category, the one with the lowest rank, and
 * shows these badges with their number. The owner calls Fill again when the profile changes.
 */
#include "social/profile/ProfileBadges.h"

#include "app/util/CommonUtil.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "localization/texts/ProfileTexts.h"
#include "ui/people/AchievementView.h"

#include <algorithm>

REFLECT(ProfileBadges, Component) {
    FIELDS(textCollected, achievementTemplate, noBadges);
}

void ProfileBadges::Fill(const std::vector<GameProfile::Achievement>& achievements) {
    using Achievement = GameProfile::Achievement;
    std::vector<Achievement> best; // one of each category
    for (const Achievement& one : achievements) {
        const auto rival = std::ranges::find(best, one.category, &Achievement::category);
        // Categories and ranks A3, B2, A1 leave A1 and B2. On equal ranks the earlier one stays.
        if (rival == best.end()) {
            best.push_back(one);
        } else if (one.rank < rival->rank) {
            *rival = one;
        }
    }
    // A better badge takes over its rival's place in the list, so the order is by rank only after
    // this sort.
    std::ranges::stable_sort(best, {}, &Achievement::rank);
    textCollected->SetText(LocText::Profile::Achievements({static_cast<int>(best.size())}));
    noBadges->SetActive(best.empty());
    CommonUtil::ShowCachedViews(achievementTemplate, best, achievementViews,
                                [](AchievementView& view, const Achievement& one) { view.Setup(&one); });
}
