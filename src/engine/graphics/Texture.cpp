/*
 * Creates textures on the GPU when they are first needed and fills them from a file, from a
 * picture in memory or with transparent pixels. Prepare either uploads at once or lets ReadAhead
 * start the decoding elsewhere; in that case, UploadReadPictures passes the result to Bring in
 * portions, and Prepare returns 0 until the last one is uploaded. `context` records the graphics
 * context to which `id` belongs. If another one is current, Reserve makes new storage, and the
 * pixels must be uploaded again. Reserve has to come before any Upload.
 */
#include "engine/graphics/Texture.h"

#include "engine/core/Frame.h"
#include "engine/core/Log.h"
#include "engine/core/Resources.h"
#include "engine/graphics/GraphicsContext.h"
#include "engine/graphics/Picture.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <bit>
#include <future>
#include <limits>
#include <utility>

namespace {

/// How each format is stored on the GPU.
struct GpuFormat {
    GLenum internalFormat;
    GLenum uploadFormat;
    int bytesPerPixel;
};

GpuFormat GetGpuFormat(Texture::Format format) {
    if (format == Texture::Format::Alpha)
        return {.internalFormat = GL_R8, .uploadFormat = GL_RED, .bytesPerPixel = 1};
    return {.internalFormat = GL_RGBA8, .uploadFormat = GL_RGBA, .bytesPerPixel = 4};
}

// Multiplies the colours by their alpha, rounding to the nearest number: 200 with alpha 128
// becomes (25600 + 127) / 255 = 100. Expects four bytes per pixel; with any other length, the loop
// would miss its end.
void Premultiply(std::vector<std::uint8_t>& pixels) {
    for (std::uint8_t *p = pixels.data(), *end = p + pixels.size(); p != end; p += 4) {
        if (p[3] == 255) continue;
        for (int i = 0; i < 3; ++i) p[i] = std::uint8_t((p[i] * p[3] + 127) / 255);
    }
}

// Returns at most three levels, down to a quarter of the size, and fewer for tiny pictures: 1 for
// 1x1, 2 for 2x2, 3 from 4x4 on. Reserve and MakeLevels both use this, so that the storage has a
// place for each level uploaded.
int CountLevels(const Texture::Options& options, int width, int height) {
    return options.shrinks ? std::min(3, int(std::bit_width(unsigned(std::max(width, height))))) : 1;
}

/// Returns a picture in the GPU's format, followed by its mipmaps. The GPU could create those itself, but the
/// first frame would have to wait for them.
std::vector<Picture> MakeLevels(Picture picture, const Texture::Options& options) {
    // This comes before the halving, so that the mipmaps are made from premultiplied colours and
    // hidden colours of transparent pixels don't show at the edges.
    if (options.format == Texture::Format::Color) Premultiply(picture.pixels);
    const int count = CountLevels(options, picture.width, picture.height);
    std::vector<Picture> levels;
    levels.push_back(std::move(picture));
    while (int(levels.size()) < count) levels.push_back(levels.back().Halve());
    return levels;
}

/// The same for a packaged picture of a known size; transparent if it can't be read. Any thread may call it.
std::vector<Picture> ReadLevels(const std::string& file, const Texture::Options& options, int width,
                                int height) {
    auto picture = Picture::Decode(Resources::Read(file).value_or(""), file);
    // The storage is reserved with the size that Load found, so a picture of another size can't be
    // uploaded to it.
    if (!picture || picture->width != width || picture->height != height) picture = Picture(width, height);
    return MakeLevels(std::move(*picture), options);
}

/// Small pictures stay in memory after the upload. They may be shared widely, and are uploaded again if the
/// window is reopened.
bool IsKept(int width, int height) {
    // The limit equals 32x32 pixels. The placeholder, with 16x16, is below it.
    return width * height <= 1024;
}

Picture DrawChequer() {
    Picture picture(16, 16, {0.45f, 0.45f, 0.5f, 1});
    for (int y = 0; y < 16; ++y) {
        for (int x = 0; x < 16; ++x) {
            // The squares are 4 pixels wide. (4, 0) gives 1 + 0, which is odd and light; (4, 4)
            // gives 2 and stays dark. Only three bytes are filled, so alpha stays opaque.
            const bool isLight = (x / 4 + y / 4) % 2 != 0;
            if (isLight) std::fill_n(picture.At(x, y), 3, std::uint8_t(160));
        }
    }
    return picture;
}

} // namespace

// The state of a picture on its way to the GPU. First `unpacking` delivers the levels, then
// `level` and `row` mark where the next upload continues.
struct Texture::Reading {
    bool IsUnpacked() const {
        // The levels are checked first because the future is no longer valid once Bring has taken
        // its result. A task that hasn't been given a thread counts as unpacked, so that Bring
        // gets to run it.
        return !levels.empty() || unpacking.wait_for(std::chrono::seconds(0)) != std::future_status::timeout;
    }

    // It comes from std::async, so destroying it waits for a task that is still running.
    std::future<std::vector<Picture>> unpacking;
    std::vector<Picture> levels; ///< the decoded picture and its mipmaps
    // How much of them has been uploaded.
    std::size_t level = 0;
    int row = 0;
};

/// The textures that other threads are loading.
static std::vector<std::weak_ptr<Texture>> arriving;

Texture::Texture(int width, int height, const Options& options)
    : width(width)
    , height(height)
    , options(options) {}

Texture::~Texture() {
    // In another context, the same number may belong to a different texture.
    if (id && context == GraphicsContext::Current()) glDeleteTextures(1, &id);
}

std::shared_ptr<Texture> Texture::Create(int width, int height, const Options& options) {
    return std::shared_ptr<Texture>(new Texture(width, height, options));
}

std::shared_ptr<Texture> Texture::Create(Picture picture, const Options& options) {
    auto texture = Create(picture.width, picture.height, options);
    texture->sourcePicture = std::make_unique<Picture>(std::move(picture));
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

// Only determines the size here. The pixels are decoded when the texture is prepared or read
// ahead, for which the file is read again.
std::shared_ptr<Texture> Texture::Load(const std::string& path, const Options& options) {
    const auto bytes = Resources::Read(path);
    const auto size = bytes ? Picture::ReadSize(*bytes) : std::nullopt;
    if (!size) {
        Log::Warning("Can't load picture {}: {}", path, bytes ? "unreadable or too large" : "file not found");
        return Placeholder();
    }
    auto texture = Create(int(size->x), int(size->y), options);
    texture->name = path;
    // Unlike the name, this decides where the pixels come from. Textures made by Decode have a
    // name but no file.
    texture->file = path;
    return texture;
}

void Texture::ReadAhead() {
    // The other thread either reads the file or, for a picture made in memory, takes sourcePicture away.
    // Small pictures have to keep theirs, to be uploaded again if the window is reopened.
    const bool canTakeSource = sourcePicture && !IsKept(width, height);
    const bool canHandOver = !file.empty() || canTakeSource;
    const bool isUploaded = id && context == GraphicsContext::Current();
    if (!readsAhead || !canHandOver || reading || isUploaded) return;
    // The task gets copies and not `this`, because the texture may be destroyed in the meantime.
    // The picture is in a shared_ptr since std::async copies the task, which a unique_ptr would
    // prevent.
    const auto unpack = [path = file, wanted = options, w = width, h = height,
                         source = std::shared_ptr<Picture>(std::move(sourcePicture))] {
        return source ? MakeLevels(std::move(*source), wanted) : ReadLevels(path, wanted, w, h);
    };
    const auto started = std::make_shared<Reading>();
    started->unpacking = std::async(unpack); // if no thread can be started, Bring runs it
    // The list doesn't keep the texture alive. If nobody else does, UploadReadPictures drops the
    // entry.
    arriving.push_back(weak_from_this());
    reading = started;
}

bool Texture::IsReading() {
    return !arriving.empty();
}

void Texture::UploadReadPictures() {
    if (!GraphicsContext::Current()) return;
    // This is enough for 1024x1024 pixels of four bytes. All arriving textures share it.
    std::int64_t budget = 4 << 20; // in bytes, so that no frame takes long
    for (const auto& one : arriving) {
        const auto texture = one.lock();
        // Pictures that are still being decoded are passed over, so the frame doesn't wait for
        // them.
        const bool isUnpacked = texture && texture->reading && texture->reading->IsUnpacked();
        if (isUnpacked) texture->Bring(budget); // reduces the budget
    }
    // Also removes textures that were completed elsewhere, by a Prepare that waits or an Update of
    // the whole area.
    std::erase_if(arriving, [](const auto& one) {
        const auto texture = one.lock();
        return !texture || !texture->reading;
    });
}

// Initialising this constant registers the upload as a step of the frame; its value is merely the
// result of the comma operator.
const bool Texture::isPartOfFrame = (Frame::Add(Frame::Step::Input, &Texture::UploadReadPictures), true);

// Uploads as many rows as the budget allows and subtracts their bytes from it. `reading` must be
// set; it stays set until everything is uploaded, so the next call can continue.
void Texture::Bring(std::int64_t& budget) {
    Reading& read = *reading;
    if (read.levels.empty()) {
        try {
            read.levels = read.unpacking.get(); // waits if necessary
        } catch (...) {
            Log::Exception("Can't unpack picture " + name);
            // `read` refers to the object destroyed here and mustn't be used afterwards.
            reading.reset();
            file.clear(); // so that UploadPicture makes it transparent
            Reserve();
            UploadPicture();
            return;
        }
    }
    const bool isNew = Reserve(); // also after the window was reopened
    // Rows uploaded earlier went to the old context, so the upload starts over. The decoded levels
    // are still there and needn't be unpacked again.
    if (isNew) {
        read.level = 0;
        read.row = 0;
    }
    // With 4 MiB per call, a picture of 2048x1024 has rows of 8192 bytes, so 512 rows go up in the
    // first call and 512 in the second. The third uploads both mipmaps, which take 2.5 MiB
    // together.
    while (read.level < read.levels.size()) {
        const Picture& from = read.levels[read.level];
        const std::int64_t rowBytes = std::int64_t(from.width) * 4;
        // The minimum is taken before the conversion to int, because Prepare passes a budget that
        // is far too large for one.
        const int rows = int(std::min<std::int64_t>(budget / rowBytes, from.height - read.row));
        if (rows <= 0) return;
        Upload(0, read.row, from.width, rows, from.At(0, read.row), int(read.level));
        budget -= rows * rowBytes;
        read.row += rows;
        if (read.row < from.height) return; // the budget is used up
        read.row = 0;
        ++read.level;
    }
    reading.reset();
}

// There is one placeholder for all failures, so comparing pointers reveals whether a picture could
// be loaded.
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

unsigned Texture::Prepare(bool waits) {
    // A matching context isn't enough: Reserve sets it before the first row arrives, and `reading`
    // shows that some are still missing.
    const bool isUploaded = !reading && context == GraphicsContext::Current();
    if (isUploaded) return id;
    if (!waits) ReadAhead(); // sets `reading` if the picture can be read by another thread
    // Without a background task, the picture is decoded and uploaded right here, even if the
    // caller doesn't want to wait. This applies to small pictures in memory and to textures
    // without a source.
    if (!reading) {
        Reserve();
        UploadPicture();
    } else if (waits) {
        std::int64_t noLimit = std::numeric_limits<std::int64_t>::max();
        Bring(noLimit);
    }
    return reading ? 0 : id;
}

// Makes storage in the current context unless the texture has some there. After true, its contents
// are undefined and the caller must upload all of them. The texture stays bound.
bool Texture::Reserve() {
    if (context == GraphicsContext::Current()) return false;
    context = GraphicsContext::Current();

    const GLenum format = GetGpuFormat(options.format).internalFormat;
    glGenTextures(1, &id);
    glBindTexture(GL_TEXTURE_2D, id);
    // The size and the number of levels are fixed from here on; later uploads can only replace
    // pixels.
    glTexStorage2D(GL_TEXTURE_2D, CountLevels(options, width, height), format, width, height);
    const GLint near = options.smooth ? GL_LINEAR : GL_NEAREST;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, near);
    // Mipmaps only matter when a texture is drawn smaller, so the filter for enlarging never
    // refers to them.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, options.shrinks ? GL_LINEAR_MIPMAP_LINEAR : near);
    const GLint wrap = options.repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    if (options.format == Format::Alpha) {
        // All four channels read the single stored byte: 128 gives 128 for red, green, blue and
        // alpha, which is half-transparent white.
        for (const GLenum part :
             {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A}) {
            glTexParameteri(GL_TEXTURE_2D, part, GL_RED); // premultiplied white
        }
    }
    return true;
}

// Fills the storage that Reserve has made, all at once and on this thread.
void Texture::UploadPicture() {
    if (file.empty() && !sourcePicture) { // start with transparent pixels
        const std::size_t pixels = std::size_t(width) * height;
        const std::vector<std::uint8_t> empty(pixels * GetGpuFormat(options.format).bytesPerPixel);
        Upload(0, 0, width, height, empty.data());
        if (options.shrinks) glGenerateMipmap(GL_TEXTURE_2D);
        return;
    }
    // MakeLevels receives a copy of the picture and premultiplies that. A kept picture must stay
    // as it was, or the next upload would multiply it a second time.
    const auto levels =
        sourcePicture ? MakeLevels(*sourcePicture, options) : ReadLevels(file, options, width, height);
    if (!IsKept(width, height)) sourcePicture.reset();
    for (std::size_t i = 0; i < levels.size(); ++i)
        Upload(0, 0, levels[i].width, levels[i].height, levels[i].pixels.data(), int(i));
}

// Replaces a part of the pixels, which must be in the texture's format and without gaps between
// rows. They aren't kept, so after the window is reopened the caller has to supply them again.
void Texture::Update(int x, int y, int partWidth, int partHeight, const std::uint8_t* pixels) {
    // Subtracting from the width avoids an overflow that x + partWidth could cause. In a width of
    // 256, a part of 10 may start at 246 at most.
    if (x < 0 || y < 0 || partWidth < 0 || partHeight < 0 || x > width - partWidth ||
        y > height - partHeight) {
        Log::Error("Can't update texture {}: {},{} {}x{} is outside", name, x, y, partWidth, partHeight);
        return;
    }
    if (!GraphicsContext::Current() || !partWidth || !partHeight) return;

    if (partWidth == width && partHeight == height) {
        // Otherwise, the rest of the old picture would later be uploaded over the new pixels.
        reading.reset(); // because everything it held is replaced
        Reserve();
    } else {
        Prepare(); // uploads the pixels around the part
    }
    if (options.format == Format::Color) {
        // The pixels belong to the caller, so a copy is premultiplied.
        std::vector<std::uint8_t> premultiplied(pixels, pixels + std::size_t(partWidth) * partHeight * 4);
        Premultiply(premultiplied);
        Upload(x, y, partWidth, partHeight, premultiplied.data());
    } else {
        Upload(x, y, partWidth, partHeight, pixels);
    }
    // The parts went to the full-size level only, so the smaller ones are derived from it again.
    if (options.shrinks) glGenerateMipmap(GL_TEXTURE_2D);
}

void Texture::Upload(int x, int y, int partWidth, int partHeight, const std::uint8_t* pixels, int level) {
    glBindTexture(GL_TEXTURE_2D, id);
    // By default, OpenGL expects rows to start at multiples of four bytes. It would then read 8
    // bytes per row for a part 5 pixels wide with one byte each, and the picture would be skewed.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, level, x, y, partWidth, partHeight,
                    GetGpuFormat(options.format).uploadFormat, GL_UNSIGNED_BYTE, pixels);
}
