#include "engine/platform/GreyPicture.h"

#include <stb_image.h>

#include <climits>

GreyPicture GreyPicture::FromFile(std::string_view content) {
    constexpr int mostPixels = 100'000'000;
    if (content.size() > INT_MAX) return {};
    const auto* bytes = reinterpret_cast<const stbi_uc*>(content.data());
    const int size = static_cast<int>(content.size());
    int width = 0, height = 0, channels = 0;
    if (!stbi_info_from_memory(bytes, size, &width, &height, &channels) || width <= 0 || height <= 0 ||
        width > mostPixels / height) {
        return {};
    }
    stbi_uc* pixels = stbi_load_from_memory(bytes, size, &width, &height, &channels, 1);
    if (!pixels) return {};
    GreyPicture picture = {width, height, {pixels, pixels + static_cast<std::size_t>(width) * height}};
    stbi_image_free(pixels);
    return picture;
}
