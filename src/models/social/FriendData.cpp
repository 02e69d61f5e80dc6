/*
 * Turns friendships, which name two players, into entries seen from this player's side, then
 * searches and edits that list. FriendData::FromJson passes each item to FriendEntry::FromJson and
 * drops those that yield nothing. Contains and RemoveAddress share one test that ignores case,
 * while Get compares exactly.
 */
#include "models/social/FriendData.h"

#include "app/util/JsonUtil.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "models/StateModel.h"

REFLECT(FriendEntry) {
    FIELDS(clientId, isMineRequest, status, createdAt);
}
REFLECT(FriendData) {
    FIELDS(entries, updatedAt);
}

std::optional<FriendEntry> FriendEntry::FromJson(const Json& friendship, std::string_view me) {
    const auto isMe = [&](const char* key) { return Letters::EqualIgnoringCase(friendship[key].Text(), me); };
    // The player may be on either side. If clientID_1 is `me`, the other is clientID_2; in all
    // other cases clientID_1 is taken, even if neither id is `me`.
    const std::string& other = friendship[isMe("clientID_1") ? "clientID_2" : "clientID_1"].Text();
    if (other.empty()) return std::nullopt;
    return FriendEntry{.clientId = Letters::Lower(other),
                       .isMineRequest = isMe("fromClientID"),
                       .status = JsonUtil::GetInt(friendship, "friendStatus"),
                       .createdAt = JsonUtil::GetString(friendship, "createdAt")};
}

std::shared_ptr<FriendData> FriendData::FromJson(const Json& answer, std::string_view me) {
    // Null means that the answer isn't an object, which callers can tell apart from an empty list
    // of friends.
    if (!answer.IsObject()) return nullptr;
    const auto friends = std::make_shared<FriendData>();
    for (const Json& friendship : answer["_items"].Items()) {
        if (auto entry = FriendEntry::FromJson(friendship, me)) friends->entries.push_back(std::move(*entry));
    }
    return friends;
}

// The returned test holds only a view of `address`, so it must not outlive that text. Both callers
// use it up at once.
static auto HasAddress(std::string_view address) {
    return
        [address](const FriendEntry& entry) { return Letters::EqualIgnoringCase(entry.clientId, address); };
}

const FriendEntry* FriendData::Get(std::string_view address) const {
    // With "ab" stored, "AB" is found by Contains but not here.
    const auto found = std::ranges::find(entries, address, &FriendEntry::clientId);
    return found == entries.end() ? nullptr : &*found;
}

bool FriendData::Contains(std::string_view address) const {
    return std::ranges::any_of(entries, HasAddress(address));
}

void FriendData::RemoveAddress(std::string_view address) {
    // Removes every entry with this id, and does nothing if there is none.
    std::erase_if(entries, HasAddress(address));
}

bool FriendData::IsOutdated() const {
    return StateModel::IsOutdated(updatedAt, 120);
}
