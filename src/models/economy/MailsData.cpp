/*
 * Turns mails as the server sends them into what screens need: translated text with its
 * placeholders filled in, and rewards in the common RewardItem form. The badge of the whole list
 * is derived from its mails, so it shows as soon as one is unread or has rewards left.
 */
#include "models/economy/MailsData.h"

#include "app/text/RichText.h"
#include "app/util/JsonUtil.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "localization/LocText.h"
#include "models/StateModel.h"

#include <fmt/format.h>

#include <algorithm>

REFLECT(MailReward) {
    FIELDS(itemType, itemInfo);
}
REFLECT(MailItem) {
    FIELDS(id, title, content, isClaimed, isRead, args, rewardsV2, createdAt);
}
REFLECT(MailsData) {
    FIELDS(items, updatedAt);
}

std::string MailItem::InsertArguments(std::string text) const {
    text = LocText::Get(text);
    for (const auto& [key, value] : args) {
        // An argument that isn't text, such as a number, is inserted in its JSON form.
        text = Letters::Replace(std::move(text), "{{" + key + "}}",
                                RichText::StripTags(value.IsText() ? value.Text() : value.ToText()));
    }
    return text;
}

std::vector<RewardItem> MailItem::GetRewards() const {
    std::vector<RewardItem> rewards;
    for (const auto& [type, info] : rewardsV2) {
        std::string id = JsonUtil::GetString(info, "id");
        // The level becomes part of the id, so "hp" with gearLevel 3 gives "hp_3", the form that
        // GearRecord::GetSpriteName uses.
        if (type == RewardItemType::gear) id = fmt::format("{}_{}", id, JsonUtil::GetInt(info, "gearLevel"));
        rewards.push_back(
            {.itemType = type, .itemID = std::move(id), .amount = JsonUtil::GetInt(info, "amount")});
    }
    return rewards;
}

bool MailsData::HasBadge() const {
    return std::ranges::any_of(items, &MailItem::HasBadge);
}

bool MailsData::IsOutdated() const {
    return StateModel::IsOutdated(updatedAt, 30);
}
