/*
 * Counts a rating from its old to its new value and derives the tier's badge from the score on
 * display. Show stores the old score and starts a tween, whose steps pass through ShowScore to
 * ShowTier. ShowTier is also the callback for loading the tiers, so it takes no arguments and
 * reads both scores from the fields.
 */
#include "battle/result/ArenaRating.h"

#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/animation/Tween.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "models/modes/TiersConfigData.h"
#include "store/GameServerAPI.h"
#include "store/actions/ModeActions.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/widgets/motion/Hop.h"

#include <cmath>

REFLECT(ArenaRating, Component) {
    FIELDS(tierIcon, eloText, eloGainText, eloLostText, newTier);
}

// Picks the highest requirement that the score meets, whatever the order of the list. With tiers
// at 0, 100 and 200, a score of 150 gives the one at 100. Null if the score is below all of them
// or the list is empty.
static const TierDefinition* FindTier(const TiersConfigData& tiers, int score) {
    const TierDefinition* best = nullptr;
    for (const TierDefinition& one : tiers.items) {
        if (one.requiredScore <= score && (!best || one.requiredScore > best->requiredScore)) best = &one;
    }
    return best;
}

void ArenaRating::Show(const BattleRewards::Rating& change) {
    GetObject()->SetActive(true);
    oldScore = change.before;
    const int gain = change.now - oldScore;
    eloGainText->SetText(gain > 0 ? fmt::format("(+{})", gain) : "");
    // A negative number brings its own sign, so a loss of 12 reads "(-12)".
    eloLostText->SetText(gain < 0 ? fmt::format("({})", gain) : "");
    ShowScore(static_cast<float>(oldScore));
    Tween::Value(this, static_cast<float>(oldScore), static_cast<float>(change.now), 1,
                 &ArenaRating::ShowScore)
        .Delay(1)
        .Then(this, [this] { Hop(this); });
    // ShowScore also shows the tier's badge, but can't before the tiers are loaded.
    if (!GameServerAPI::Store()->GetTiersConfig()->HasItems())
        GameServerAPI::Dispatch(StoreActions::GetTiersConfig(), ActionCallback(this, &ArenaRating::ShowTier));
}

void ArenaRating::ShowScore(float score) {
    shownScore = static_cast<int>(std::lround(score));
    eloText->SetText(std::to_string(shownScore));
    ShowTier();
}

void ArenaRating::ShowTier() {
    const auto tiers = GameServerAPI::Store()->GetTiersConfig();
    const TierDefinition* tier = FindTier(*tiers, shownScore);
    const auto badge = tier ? UIHelper::Assets().tierSprites->GetSprite(tier->tier) : nullptr;
    tierIcon->GetObject()->SetActive(badge != nullptr);
    tierIcon->SetSprite(badge);
    // Both pointers come from the same list, so they differ only if the entries do. The first
    // condition keeps a fall to a lower tier from showing as a new one. Without tiers both are
    // null, and it stays hidden.
    newTier->SetActive(shownScore > oldScore && tier != FindTier(*tiers, oldScore));
}
