/*
 * Lists a player's achievements sorted by rank, either just to look at or, if the caller passes
 * `onSelect`, to pick one. Showing the view stores the request, starts the loader for that user
 * and fills at once from what the cache holds; later changes of GameProfilesData run the same fill
 * again.
 */
#include "social/profile/AchievementCollectionView.h"

#include "app/util/CommonUtil.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "localization/texts/ProfileTexts.h"
#include "models/GameProfilesData.h"
#include "social/profile/ProfileLoader.h"
#include "store/GameProfileStateCache.h"
#include "ui/framework/Follow.h"
#include "ui/people/AchievementView.h"

#include <algorithm>

REFLECT(AchievementCollectionView, BaseUIView) {
    FIELDS(loader, subTitle, noBadges, cellTemplate);
}

void AchievementCollectionView::OnFirstFrame() {
    Follow<GameProfilesData>(this, &AchievementCollectionView::FillData);
}

void AchievementCollectionView::OnBeforeShow(const ViewData& data) {
    viewData = data;
    loader->Load(viewData.userId);
    FillData();
}

void AchievementCollectionView::OnRefresh() {
    loader->Reload();
}

void AchievementCollectionView::FillData() {
    const auto profile = GameProfileStateCache::GetProfileSync(viewData.userId);
    if (!profile) return;
    std::vector<GameProfile::Achievement> all = profile->achievements;
    // Sorts a copy, so the cached profile keeps its order. Ranks 3, 1, 3 become 1, 3, 3, and the
    // two equal ones stay in their old order.
    std::ranges::stable_sort(all, {}, &GameProfile::Achievement::rank);
    const bool isChoice = static_cast<bool>(viewData.onSelect);
    static constexpr LocText::Text choose{"locid.profile.badge.choose",
                                          "Choose the badge that others see first"};
    subTitle->SetText(isChoice ? choose() : LocText::Profile::Achievements({static_cast<int>(all.size())}));
    noBadges->SetActive(all.empty());
    const auto show = [this, isChoice](AchievementView& cell, const GameProfile::Achievement& one) {
        cell.Setup(&one); // copies the achievement
        cell.onClick.Set(this, &AchievementCollectionView::OnClickCell);
        // `views` outlives a showing, so a cell that shook for a choice has to be stopped
        // explicitly.
        if (isChoice) {
            cell.Shake();
        } else {
            cell.StopShaking();
        }
    };
    CommonUtil::ShowCachedViews(cellTemplate, all, views, show);
}

void AchievementCollectionView::OnClickCell(AchievementView* cell) {
    if (!viewData.onSelect) return;
    // The copy keeps the callback intact even if it shows this view again, which overwrites
    // `viewData`.
    const ViewData asked = viewData;
    Hide();
    asked.onSelect(*cell->GetData());
}
