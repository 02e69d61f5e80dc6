/*
 * Builds the map of player profiles from a server's answer and searches it by player id or wallet
 * address. Keys are lower-case ids, which is why Get lowers its argument too.
 */
#include "models/GameProfilesData.h"

#include "app/text/RichText.h"
#include "app/util/FormatUtil.h"
#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/data/Letters.h"
#include "models/StateModel.h"

REFLECT(GameProfilesData) {
    FIELDS(entries);
}

std::shared_ptr<GameProfilesData> GameProfilesData::FromJson(const Json& answer) {
    if (!answer.IsObject()) return nullptr;
    const auto profiles = std::make_shared<GameProfilesData>();
    for (const Json& item : answer["items"].Items()) {
        const std::string id = Letters::Lower(item["clientID"].Text());
        if (!FormatUtil::IsAddress(id)) continue;
        const auto profile = std::make_shared<GameProfile>();
        JsonRecord::Fill(*profile, item);
        // The next three fields must be set after Fill, which could otherwise overwrite them with
        // the raw values from the answer, such as an id in mixed case.
        profile->clientID = id;
        profile->name = Letters::Trim(RichText::StripTags(profile->name));
        profile->updatedAt = Date::Now();
        // If an id occurs twice, the later item wins.
        profiles->entries[id] = profile;
    }
    return profiles;
}

GameProfilesData::Profile GameProfilesData::Get(const std::string& id) const {
    const Profile* found = entries.Find(Letters::Lower(id));
    return found ? *found : nullptr;
}

GameProfilesData::Profile GameProfilesData::FindByActiveAddress(const std::string& address) const {
    // An empty address would match the first profile that lacks one of its two addresses.
    if (address.empty()) return nullptr;
    // The map is keyed by player id, so an address needs a search through the profiles.
    for (const auto& [id, profile] : entries) {
        if (Letters::EqualIgnoringCase(profile->primaryAddress, address) ||
            Letters::EqualIgnoringCase(profile->secondaryAddress, address)) {
            return profile;
        }
    }
    return nullptr;
}

void GameProfilesData::MergeOld(const GameProfilesData& old) {
    StateModel::AddMissing(entries, old.entries);
}
