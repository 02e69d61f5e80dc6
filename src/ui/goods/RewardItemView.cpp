/*
 * Fills one reward's icon, amount, name and tooltip. Setup stores the reward and derives the rest
 * from that copy. The icon is searched from the specific to the general: the type's own icons,
 * then a sprite for the id, then one for the type, and last the empty sprite. GetName has a
 * similar chain and needs no view, so other code can call it too.
 */
#include "ui/goods/RewardItemView.h"

#include "app/util/CommonExtensions.h"
#include "app/util/StringUtil.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/economy/ArtifactsData.h"
#include "models/economy/GearsData.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/TooltipSource.h"
#include "ui/framework/UIHelper.h"

#include <algorithm>

REFLECT(RewardItemView, Component) {
    FIELDS(prefix);
    OPTIONAL(iconImage, amountText, nameText);
}

std::string RewardItemView::GetName(const RewardInfo& info) {
    const std::string& id = info.itemInfo.id;
    if (info.itemType == RewardItemType::artifact) return ArtifactItem{.id = id}.GetDisplayName();
    // The id contains the type and the level, such as "hp_3".
    if (info.itemType == RewardItemType::gear)
        return GearRecord{.type = id.substr(0, id.find('_'))}.GetName();
    // Translations come before the generic names below, so a currency with a text of its own uses
    // it. For the id "wooden_chest", "locid.chest.name.wooden_chest" is tried first, then
    // "locid.reward.wooden_chest".
    for (const char* kind : {"locid.chest.name.", "locid.reward."}) {
        if (LocText::Has(kind + id)) return LocText::Get(kind + id);
    }
    // Goes through ToDisplay just as Setup does for the amount, so that the name and the number
    // belong to the same currency.
    if (info.itemType == RewardItemType::currency)
        return Letters::Upper(CurrencyAmount::BaseId(CurrencyAmount{id}.ToDisplay().id));
    // The last resort is the id itself, with spaces for its underscores.
    std::string name = StringUtil::ToTitleCase(id);
    std::ranges::replace(name, '_', ' ');
    return name;
}

/// Returns null for rewards whose type has no icons of its own.
static DefaultAssets::SpritePtr FindOwnIcon(const RewardInfo& reward) {
    const std::string& id = reward.itemInfo.id;
    if (reward.itemType == RewardItemType::currency) return UIHelper::Assets().currencyIcons->Find(id);
    if (reward.itemType == RewardItemType::artifact)
        return UIHelper::Assets().artifacts->GetSprite(ArtifactItem{.id = id}.GetSpriteName());
    return nullptr;
}

void RewardItemView::Setup(const RewardInfo& info) {
    reward = info;
    // These refer to the member, not to `info`, so they stay valid after the caller's object is
    // gone.
    const auto& [id, count] = reward.itemInfo;
    auto icon = FindOwnIcon(reward);
    if (!icon) icon = UIHelper::Assets().GetRewardSprite(id);
    if (!icon) icon = UIHelper::Assets().GetRewardSprite(reward.itemType); // e.g. for lottery tickets
    CommonExtensions::SetSprite(iconImage, icon ? icon : UIHelper::Assets().emptySprite);

    const CurrencyAmount stored{id, static_cast<double>(count)};
    const bool isCurrency = reward.itemType == RewardItemType::currency;
    // Only currencies have a separate display unit. The count of other rewards is shown as it is.
    const double amount = isCurrency ? stored.ToDisplay().amount : stored.amount;
    CommonExtensions::SetText(amountText, prefix + CommonExtensions::FormatShortNumber(amount));
    CommonExtensions::SetText(nameText, GetName(reward));

    // Setup can run again on the same view, so an existing tooltip is reused, and its type and
    // data are overwritten each time.
    auto* tip = CommonExtensions::GetOrAddComponent<TooltipSource>(this);
    tip->type = reward.itemType;
    tip->data = id;
    // If the name is shown, no tooltip is needed, except for artifacts: theirs says what they do.
    tip->manualTrigger = nameText && reward.itemType != RewardItemType::artifact;
}
