#include "ui/goods/RewardItemView.h"

#include "app/util/CommonExtensions.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "models/economy/ArtifactsData.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/TooltipSource.h"
#include "ui/framework/UIHelper.h"

REFLECT(RewardItemView, Component) {
    FIELDS(prefix);
    FIELD(iconImage).Optional();
    FIELD(amountText).Optional();
}

/// None when only the general look-up may know it.
static DefaultAssets::SpritePtr FindOwnIcon(const RewardInfo& reward) {
    const std::string& id = reward.itemInfo.id;
    if (reward.itemType == RewardItemType::currency) return UIHelper::Assets().currencyIcons->Find(id);
    if (reward.itemType == RewardItemType::artifact)
        return UIHelper::Assets().artifacts->GetSprite(ArtifactItem{.id = id}.GetSpriteName());
    return nullptr;
}

void RewardItemView::Setup(const RewardInfo& info) {
    reward = info;
    const auto& [id, count] = reward.itemInfo;
    auto icon = FindOwnIcon(reward);
    if (!icon) icon = UIHelper::Assets().GetRewardSprite(id);
    CommonExtensions::SetSprite(iconImage, icon ? icon : UIHelper::Assets().emptySprite);

    const CurrencyAmount amount{id, static_cast<double>(count)};
    const bool isCurrency = reward.itemType == RewardItemType::currency;
    CommonExtensions::SetText(
        amountText,
        prefix + CommonExtensions::FormatShortNumber(isCurrency ? amount.ToDisplay().amount : amount.amount));

    auto* tip = CommonExtensions::GetOrAddComponent<TooltipSource>(this);
    tip->type = reward.itemType;
    tip->data = id;
}
