#pragma once

#include "models/BannerData.h"

#include <string_view>
#include <vector>

/// The banners that players may choose for their profiles. They come with the content packs.
namespace BannersData {

/// Until another pack comes.
const std::vector<BannerData>& GetAll();
/// The picture of a banner in DefaultAssets::banners.
std::string GetSpriteName(std::string_view id);

} // namespace BannersData
