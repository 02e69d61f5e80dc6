#include "engine/graphics/Picture.h"

#include "engine/core/Log.h"
#include "engine/graphics/MeshData.h"

#include <cstdlib>
#include <memory>

namespace {

constexpr int LongestSide = 4096;

/// A few bytes can claim to unpack to gigabytes; the largest picture that we accept needs less than this.
constexpr std::size_t MemoryLimit = 300'000'000;

void* Allocate(std::size_t size) {
    return size <= MemoryLimit ? std::malloc(size) : nullptr;
}
void* Reallocate(void* memory, std::size_t size) {
    return size <= MemoryLimit ? std::realloc(memory, size) : nullptr;
}

} // namespace

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_MALLOC(size) Allocate(size)
#define STBI_REALLOC(memory, size) Reallocate(memory, size)
#define STBI_FREE(memory) std::free(memory)
#define STBI_MAX_DIMENSIONS LongestSide
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#define STBI_NO_STDIO
#include <stb/stb_image.h>

#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#define STBI_WRITE_NO_STDIO
#include <stb/stb_image_write.h>

Picture::Picture(int width, int height, const Color& color)
    : width(width)
    , height(height)
    , pixels(std::size_t(width) * height * 4) {
    const Color32 c = color;
    if (c == Color32(0, 0, 0, 0)) return;
    for (std::size_t i = 0; i < pixels.size(); i += 4) {
        pixels[i] = c.r;
        pixels[i + 1] = c.g;
        pixels[i + 2] = c.b;
        pixels[i + 3] = c.a;
    }
}

std::optional<Picture> Picture::Decode(std::string_view bytes, std::string_view name) {
    const auto* data = reinterpret_cast<const stbi_uc*>(bytes.data());
    int width = 0, height = 0, channels = 0;
    const std::unique_ptr<stbi_uc, decltype(&std::free)> decoded(
        bytes.size() <= MemoryLimit
            ? stbi_load_from_memory(data, int(bytes.size()), &width, &height, &channels, 4)
            : nullptr,
        &std::free);
    if (!decoded) {
        const char* reason = stbi_failure_reason();
        Log::Warning("The picture {} can't be read: {}", name, reason ? reason : "it is too large");
        return {};
    }
    Picture picture;
    picture.width = width;
    picture.height = height;
    picture.pixels.assign(decoded.get(), decoded.get() + std::size_t(width) * height * 4);
    return picture;
}

std::optional<Vec2> Picture::ReadSize(std::string_view bytes) {
    const auto* data = reinterpret_cast<const stbi_uc*>(bytes.data());
    int width = 0, height = 0, channels = 0;
    if (bytes.size() > MemoryLimit ||
        !stbi_info_from_memory(data, int(bytes.size()), &width, &height, &channels) ||
        std::max(width, height) > LongestSide) {
        return {};
    }
    return Vec2(float(width), float(height));
}

std::string Picture::EncodePng() const {
    std::string png;
    const auto append = [](void* to, void* data, int size) {
        static_cast<std::string*>(to)->append(static_cast<const char*>(data), std::size_t(size));
    };
    stbi_write_png_to_func(append, &png, width, height, 4, pixels.data(), width * 4);
    return png;
}
