#include "engine/graphics/Texture.h"

#include "engine/core/Log.h"
#include "engine/core/Resources.h"
#include "engine/graphics/GraphicsContext.h"
#include "engine/graphics/Picture.h"

#include <GLES3/gl3.h>

#include <atomic>
#include <bit>
#include <future>
#include <utility>
#include <vector>

namespace {

/// How each format lies on the card.
struct Layout {
    GLenum stored;
    GLenum sent;
    int bytes;
};

Layout LayoutOf(Texture::Format format) {
    if (format == Texture::Format::Alpha) return {GL_R8, GL_RED, 1};
    return {GL_RGBA8, GL_RGBA, 4};
}

void Premultiply(std::vector<std::uint8_t>& pixels) {
    for (std::uint8_t *p = pixels.data(), *end = p + pixels.size(); p != end; p += 4) {
        if (p[3] == 255) continue;
        for (int i = 0; i < 3; ++i) p[i] = std::uint8_t((p[i] * p[3] + 127) / 255);
    }
}

std::atomic<int> readingCount = 0;

int CountLevels(const Texture::Options& options, int width, int height) {
    return options.shrinks ? std::min(3, int(std::bit_width(unsigned(std::max(width, height))))) : 1;
}

/// A picture as the card wants it, followed by its smaller copies. The card would make those itself, but the
/// first frame would wait for them.
std::vector<Picture> MakeLevels(Picture picture, const Texture::Options& options) {
    if (options.format == Texture::Format::Color) Premultiply(picture.pixels);
    const int count = CountLevels(options, picture.width, picture.height);
    std::vector<Picture> levels;
    levels.push_back(std::move(picture));
    while (int(levels.size()) < count) levels.push_back(levels.back().Halve());
    return levels;
}

/// Those of a packaged picture; none when it can't be read. May be called from any thread.
std::vector<Picture> ReadLevels(const std::string& file, const Texture::Options& options) {
    auto picture = Picture::Decode(Resources::Read(file).value_or(""), file);
    return picture ? MakeLevels(std::move(*picture), options) : std::vector<Picture>();
}

Picture DrawChequer() {
    Picture picture(16, 16, {0.45f, 0.45f, 0.5f, 1});
    for (int y = 0; y < 16; ++y) {
        for (int x = 0; x < 16; ++x) {
            if ((x / 4 + y / 4) % 2) picture.At(x, y)[0] = picture.At(x, y)[1] = picture.At(x, y)[2] = 160;
        }
    }
    return picture;
}

} // namespace

struct Texture::Reading {
    std::future<std::vector<Picture>> levels;
};

Texture::Texture(int width, int height, const Options& options)
    : width(width)
    , height(height)
    , options(options) {}

Texture::~Texture() {
    if (id && context == GraphicsContext::Current()) glDeleteTextures(1, &id);
}

std::shared_ptr<Texture> Texture::Create(int width, int height, const Options& options) {
    return std::shared_ptr<Texture>(new Texture(width, height, options));
}

std::shared_ptr<Texture> Texture::Create(Picture picture, const Options& options) {
    auto texture = Create(picture.width, picture.height, options);
    texture->waiting = std::make_unique<Picture>(std::move(picture));
    return texture;
}

std::shared_ptr<Texture> Texture::Create(Picture picture) {
    return Create(std::move(picture), Options());
}

std::shared_ptr<Texture> Texture::Decode(std::string_view bytes, std::string_view name,
                                         const Options& options) {
    auto picture = Picture::Decode(bytes, name);
    if (!picture) return Placeholder();
    auto texture = Create(std::move(*picture), options);
    texture->name = name;
    return texture;
}

std::shared_ptr<Texture> Texture::Load(const std::string& path, const Options& options) {
    const auto bytes = Resources::Read(path);
    const auto size = bytes ? Picture::ReadSize(*bytes) : std::nullopt;
    if (!size) {
        Log::Warning("The picture {} {}", path, bytes ? "can't be read" : "is missing");
        return Placeholder();
    }
    auto texture = Create(int(size->x), int(size->y), options);
    texture->name = texture->file = path;
    return texture;
}

void Texture::ReadAhead() {
    if (!readsAhead || file.empty() || isReading || id) return;
    isReading = std::make_shared<Reading>();
    ++readingCount;
    isReading->levels = std::async(std::launch::async, [path = file, wanted = options] {
        auto levels = ReadLevels(path, wanted);
        --readingCount;
        return levels;
    });
}

bool Texture::IsReading() {
    return readingCount > 0;
}

const std::shared_ptr<Texture>& Texture::Placeholder() {
    static const auto texture = [] {
        auto made = Create(DrawChequer(), {.smooth = false});
        made->name = "placeholder";
        return made;
    }();
    return texture;
}

const std::shared_ptr<Texture>& Texture::White() {
    static const auto texture = Create(Picture(1, 1, {1, 1, 1, 1}));
    return texture;
}

unsigned Texture::Prepare() {
    if (Reserve()) Fill();
    return id;
}

bool Texture::Reserve() {
    if (context == GraphicsContext::Current()) return false;
    context = GraphicsContext::Current();

    const Layout layout = LayoutOf(options.format);
    glGenTextures(1, &id);
    glBindTexture(GL_TEXTURE_2D, id);
    glTexStorage2D(GL_TEXTURE_2D, CountLevels(options, width, height), layout.stored, width, height);
    const GLint near = options.smooth ? GL_LINEAR : GL_NEAREST;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, near);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, options.shrinks ? GL_LINEAR_MIPMAP_LINEAR : near);
    const GLint wrap = options.repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    if (options.format == Format::Alpha) {
        for (const GLenum part :
             {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A}) {
            glTexParameteri(GL_TEXTURE_2D, part, GL_RED); // white, premultiplied
        }
    }
    return true;
}

void Texture::Fill() {
    std::vector<Picture> levels;
    if (!file.empty()) {
        const auto reading = std::exchange(isReading, nullptr);
        levels = reading ? reading->levels.get() : ReadLevels(file, options);
    } else if (waiting) {
        levels = MakeLevels(*waiting, options);
        // A small one is kept: it may be shared by all and have to outlive a window.
        if (width * height > 1024) waiting.reset();
    }
    if (levels.empty() || levels[0].width != width || levels[0].height != height) {
        const std::vector<std::uint8_t> empty(std::size_t(width) * height * LayoutOf(options.format).bytes);
        Send(0, 0, width, height, empty.data());
        if (options.shrinks) glGenerateMipmap(GL_TEXTURE_2D);
        return;
    }
    for (std::size_t i = 0; i < levels.size(); ++i)
        Send(0, 0, levels[i].width, levels[i].height, levels[i].pixels.data(), int(i));
}

void Texture::Update(int x, int y, int partWidth, int partHeight, const std::uint8_t* pixels) {
    if (x < 0 || y < 0 || partWidth < 0 || partHeight < 0 || x > width - partWidth ||
        y > height - partHeight) {
        Log::Error("The texture {} has no rectangle {},{} {}x{}", name, x, y, partWidth, partHeight);
        return;
    }
    if (!GraphicsContext::Current() || !partWidth || !partHeight) return;

    if (partWidth == width && partHeight == height) {
        Reserve(); // nothing of what it held before would be left
    } else {
        Prepare();
    }
    if (options.format == Format::Color) {
        std::vector<std::uint8_t> premultiplied(pixels, pixels + std::size_t(partWidth) * partHeight * 4);
        Premultiply(premultiplied);
        Send(x, y, partWidth, partHeight, premultiplied.data());
    } else {
        Send(x, y, partWidth, partHeight, pixels);
    }
    if (options.shrinks) glGenerateMipmap(GL_TEXTURE_2D);
}

void Texture::Send(int x, int y, int partWidth, int partHeight, const std::uint8_t* pixels, int level) {
    glBindTexture(GL_TEXTURE_2D, id);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, level, x, y, partWidth, partHeight, LayoutOf(options.format).sent,
                    GL_UNSIGNED_BYTE, pixels);
}
