/*
 * Adds the badge, rank and reward to what BaseGuildView shows of a guild.
 */
#include "social/guild/RankGuildView.h"

#include "app/util/CommonExtensions.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/goods/CurrencyView.h"

REFLECT(RankGuildView, BaseGuildView) {
    FIELDS(iconRank, tmpRank, rewardView);
}

void RankGuildView::Setup(const GuildData& guild) {
    BaseGuildView::Setup(guild);
    const DefaultAssets& assets = UIHelper::Assets();
    // Ranks start at 1 and sprites at 0, so rank 1 takes sprite 0. Ranks without a sprite get the
    // empty one.
    const auto badge = assets.topSprites->GetByIndex(guild.rank - 1);
    iconRank->SetSprite(badge ? badge : assets.emptySprite);
    CommonExtensions::SetText(tmpRank, guild.rank);
    rewardView->GetObject()->SetActive(guild.reward.has_value());
    if (guild.reward) rewardView->Setup(*guild.reward);
}
