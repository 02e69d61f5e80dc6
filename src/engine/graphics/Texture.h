#pragma once

#include "engine/core/Math.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

struct Picture;

/// A picture on the GPU, shared by everything that draws it. Texture coordinates go from (0, 0) at the upper
/// left to (1, 1). Colours are premultiplied when they are uploaded, so that soft edges stay clean.
///
/// Large pictures take a while to decode and upload. If another thread loads them (see ReadAhead), drawing
/// doesn't wait: everything that shows such a picture is skipped until it is ready. Only cameras that draw
/// into a texture wait.
///
/// Without a window, a texture has only a size. Layouts and their tests need no more.
class Texture : public std::enable_shared_from_this<Texture> {
public:
    enum class Format : std::uint8_t {
        Color,
        Alpha, ///< one byte per pixel: white with this alpha, for glyphs; filled by Update
        Data,  ///< four bytes per pixel that a shader reads unchanged, such as palettes
    };

    struct Options {
        Format format = Format::Color;
        bool smooth = true;
        bool repeat = false;
        bool shrinks = false; ///< has mipmaps; sprites on a sheet then need 4 pixels between them
    };

    static std::shared_ptr<Texture> Create(Picture picture, const Options& options);
    static std::shared_ptr<Texture> Create(Picture picture);
    /// Creates a transparent texture, to be filled by Update.
    static std::shared_ptr<Texture> Create(int width, int height, const Options& options);

    /// Decodes a PNG or JPEG. Returns the placeholder if it is broken.
    static std::shared_ptr<Texture> Decode(std::string_view bytes, std::string_view name,
                                           const Options& options);
    /// Loads a packaged picture, such as "art/ui.png". Only its size is read now; the pixels follow when it
    /// is first drawn.
    static std::shared_ptr<Texture> Load(const std::string& path, const Options& options);

    /// Has another thread load the picture, which is then uploaded over several frames. Called for every
    /// picture that a layout names.
    void ReadAhead();
    /// Whether ReadAhead does anything. Keep it off if nothing is drawn or if every picture must be
    /// complete at once.
    static inline bool readsAhead = false;
    /// Whether ReadAhead is still loading any pictures.
    static bool IsReading();

    /// A grey chequerboard, shown instead of pictures that can't be read.
    static const std::shared_ptr<Texture>& Placeholder();
    static const std::shared_ptr<Texture>& White();

    ~Texture();
    Texture(const Texture&) = delete;

    int GetWidth() const { return width; }
    int GetHeight() const { return height; }
    Vec2 GetSize() const { return {float(width), float(height)}; }
    const std::string& GetName() const { return name; }
    void SetName(std::string newName) { name = std::move(newName); }

    /// Replaces a rectangle of the texture, whose origin is the upper left corner. `pixels` holds its rows
    /// without gaps: one byte per pixel for Alpha, otherwise four. Logs an error and does nothing if the
    /// rectangle isn't inside the texture.
    void Update(int x, int y, int partWidth, int partHeight, const std::uint8_t* pixels);

private:
    friend class Renderer;
    friend class RenderTexture;
    Texture(int width, int height, const Options& options);

    /// Returns the texture's OpenGL name, after uploading what is missing. While another thread is loading
    /// the picture, returns 0 unless `waits` is set.
    unsigned Prepare(bool waits = true);
    /// Creates the texture on the GPU. Returns false if it exists there already.
    bool Reserve();
    void UploadPicture();
    /// Uploads the pictures that other threads have loaded, a part of them in each frame.
    static void UploadReadPictures();
    /// Uploads at most `budget` bytes of the picture, and subtracts them from `budget`. Resets `reading` when
    /// the picture is complete.
    void Bring(std::int64_t& budget);
    static const bool isPartOfFrame;
    void Upload(int x, int y, int partWidth, int partHeight, const std::uint8_t* pixels, int level = 0);

    int width;
    int height;
    Options options;
    std::string name;
    std::string file;                       ///< packaged picture to load when the texture is first drawn
    std::unique_ptr<Picture> sourcePicture; ///< pixels to upload when the texture is first drawn
    struct Reading;
    std::shared_ptr<Reading> reading; ///< set while another thread loads the picture, until it is uploaded
    unsigned id = 0;
    int context = 0;
};
