/*
 * Fills one row of the battle pass list from a PassRow and draws the row's share of the progress
 * bar. Setup decides which parts are visible and looks up the rank for the row's score.
 * ShowProgress then places the player relative to this row, using an offset that the caller
 * derives from dataIndex.
 */
#include "economy/pass/MilestonePair.h"

#include "app/util/CommonExtensions.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "economy/pass/BattlePass.h"
#include "economy/pass/MilestoneView.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "localization/LocText.h"
#include "models/modes/TiersConfigData.h"
#include "store/GameServerAPI.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/TooltipSource.h"
#include "ui/framework/UIHelper.h"
#include "ui/people/UserTierView.h"

#include <algorithm>
#include <cstdlib>

REFLECT(MilestonePair, DynamicScrollerCellView) {
    FIELDS(start, premiumTitle, normalView, premiumView, way, textScore, iconRank, tooltipSource,
           progressPointer, textProgress);
}

using namespace CommonExtensions;

void MilestonePair::Setup(const PassRow& row, bool isPremiumLocked) {
    const bool isPremiumEnabled = BattlePass::IsPremiumEnabled();
    const bool hasPremium = row.premium && isPremiumEnabled;
    // A row without any step is the start of the ladder. It has no score or rank to show.
    const bool isStart = !row.normal && !row.premium;
    SetActive(start, isStart);
    // The title depends on the configuration alone, so it also appears in rows that have no
    // premium step.
    SetActive(premiumTitle, isPremiumEnabled);
    SetActive(normalView, row.normal.has_value());
    SetActive(premiumView, hasPremium);
    constexpr bool isNormalLocked = false;
    if (row.normal) normalView->Setup(BattlePassType::normal, *row.normal, isNormalLocked);
    if (hasPremium) premiumView->Setup(BattlePassType::premium, *row.premium, isPremiumLocked);
    SetActive(textScore, !isStart);
    SetText(textScore, row.score);
    SetActive(iconRank, !isStart);
    // ShowRank must come after the icon has been switched on, because it hides the icon again if
    // no rank fits.
    if (!isStart) ShowRank(row.score);
}

void MilestonePair::ShowRank(int score) {
    constexpr int tolerance = 4; // a step's score may differ slightly from that of its rank
    const auto tiers = GameServerAPI::Store()->GetTiersConfig();
    // The first tier within the tolerance wins. A step at 1003 matches a rank that requires 1000,
    // while one at 1005 doesn't.
    const auto tier = std::ranges::find_if(tiers->items, [&](const TierDefinition& definition) {
        return std::abs(definition.requiredScore - score) <= tolerance;
    });
    const auto icon =
        tier == tiers->items.end() ? nullptr : UIHelper::Assets().tierSprites->GetSprite(tier->tier);
    SetActive(iconRank, icon != nullptr);
    SetSprite(iconRank, icon);
    // An icon exists only if a tier was found, so the tier is read only when the iterator points
    // to an entry.
    tooltipSource->data = icon ? UserTierView::GetName(tier->tier) : "";
}

// An offset of 0 fills half of this row's section, 0.25 fills three quarters, and -0.5 leaves it
// empty.
void MilestonePair::ShowProgress(float rowsPastThis, const std::string& text) {
    // The row's score is in the middle of its section of the progress bar.
    way->SetValueSilently(rowsPastThis + 0.5f);
    // The range includes its lower end but not its upper one, so a player exactly between two rows
    // gets a single pointer. At progress 2.5, row 2 sees 0.5 and hides it, while row 3 sees -0.5
    // and shows it.
    const bool isPlayerHere = rowsPastThis >= -0.5f && rowsPastThis < 0.5f;
    SetActive(progressPointer, isPlayerHere);
    if (!isPlayerHere) return;
    // The offset is scaled by the row's width: in a row 200 wide, 0.25 moves the pointer by 50.
    const float x = rowsPastThis * GetRectTransform()->GetSize().x;
    SetAnchoredX(progressPointer->GetRectTransform(), x);
    const bool isAtEnd = text.empty(); // there's no next step to count towards
    textProgress->SetText(isAtEnd ? LocText::Get("locid.max") : text);
}
