#include "content/BannersData.h"

#include "app/constants/ContentConfigKeys.h"
#include "content/DataHub.h"
#include "engine/data/JsonRecord.h"

#include <algorithm>

static std::vector<BannerData> Read() {
    const auto table = DataHub::Get<DataHub::Text>(ContentConfigKeys::Tags::ConfigBanners);
    if (!table) return {};
    return JsonRecord::Read<std::vector<BannerData>>(Json::Parse(*table)).value_or(std::vector<BannerData>());
}

const std::vector<BannerData>& BannersData::GetAll() {
    static const std::vector<BannerData> all = Read();
    return all;
}

std::string BannersData::GetSpriteName(std::string_view id) {
    const auto found = std::ranges::find(GetAll(), id, &BannerData::id);
    return found == GetAll().end() ? std::string(id) : found->spriteName;
}
