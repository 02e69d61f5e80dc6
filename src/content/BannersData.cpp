/*
 * Turns the banner table kept in DataHub into a list, and parses it again only when DataHub holds
 * another table object.
 */
#include "content/BannersData.h"

#include "app/constants/ContentConfigKeys.h"
#include "content/DataHub.h"
#include "engine/data/JsonRecord.h"

#include <algorithm>
#include <utility>

const std::vector<BannerData>& BannersData::GetAll() {
    static std::shared_ptr<DataHub::Text> known; // the table that `all` was read from
    static std::vector<BannerData> all;
    const auto table = DataHub::Get<DataHub::Text>(ContentConfigKeys::Tags::ConfigBanners);
    // Compares pointers, not texts. `known` keeps the old table alive, so a new one can't have the
    // same address.
    if (table == known) return all;
    known = table;
    // Cleared first, so a missing or unreadable table leaves an empty list instead of old banners.
    all.clear();
    if (!table) return all;
    if (auto banners = JsonRecord::Read<std::vector<BannerData>>(Json::Parse(*table)))
        all = std::move(*banners);
    return all;
}

std::string BannersData::GetSpriteName(std::string_view id) {
    const auto found = std::ranges::find(GetAll(), id, &BannerData::id);
    // An unknown ID serves as its own sprite name.
    return found == GetAll().end() ? std::string(id) : found->spriteName;
}
