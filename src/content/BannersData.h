#pragma once

#include "models/BannerData.h"

#include <string_view>
#include <vector>

/// The banners that players can choose for their profiles, from the content packs.
namespace BannersData {

/// The list changes if another content pack is loaded.
const std::vector<BannerData>& GetAll();
/// The name of a banner's picture in DefaultAssets::banners.
std::string GetSpriteName(std::string_view id);

} // namespace BannersData
