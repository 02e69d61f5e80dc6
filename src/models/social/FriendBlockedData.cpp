/*
 * Builds the block list from a response and checks ids against it. FromJson lowers the ids once,
 * so that Contains can compare them exactly.
 */
#include "models/social/FriendBlockedData.h"

#include "app/util/JsonUtil.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "models/StateModel.h"

REFLECT(FriendBlockedData) {
    FIELDS(entries, updatedAt);
}

std::shared_ptr<FriendBlockedData> FriendBlockedData::FromJson(const Json& answer) {
    const Json& items = answer["_items"];
    // A missing or null list passes and gives an empty result; another type, such as a string,
    // gives null.
    if (!items.IsList() && !items.IsNull()) return nullptr;
    const auto blocked = std::make_shared<FriendBlockedData>();
    for (const Json& item : items.Items()) {
        std::string id = Letters::Lower(JsonUtil::GetString(item, "blockedID"));
        // Items without an id are skipped, and the rest of the list is kept.
        if (!id.empty()) blocked->entries.push_back(std::move(id));
    }
    return blocked;
}

bool FriendBlockedData::Contains(std::string_view address) const {
    // The comparison is exact, so `address` must be in lower case.
    return std::ranges::find(entries, address) != entries.end();
}

bool FriendBlockedData::IsOutdated() const {
    return StateModel::IsOutdated(updatedAt, 300);
}
