#pragma once

#include "engine/core/Math.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

struct Picture;

/// A picture on the graphics card, shared by all who draw it. Coordinates in it go from (0, 0) at the upper
/// left to (1, 1). Colours are premultiplied on the way there, so that soft edges stay clean.
///
/// Large pictures take a while to unpack and to bring to the card. Where another thread does that
/// (ReadAhead), drawing doesn't wait: what shows a picture is left out until it is there, and then drawn.
///
/// Without a window a texture has a size and no pixels, which is all that layouts and their tests need.
class Texture : public std::enable_shared_from_this<Texture> {
public:
    enum class Format : std::uint8_t {
        Color,
        Alpha, ///< one byte a pixel, drawn as white of that alpha: glyphs, tinted like any sprite. Filled by
               ///< Update
        Data,  ///< four bytes that a shader reads as they are, such as palettes
    };

    struct Options {
        Format format = Format::Color;
        bool smooth = true;
        bool repeat = false;
        bool shrinks =
            false; ///< often drawn below its size; neighbours in a sheet need 4 pixels between them
    };

    static std::shared_ptr<Texture> Create(Picture picture, const Options& options);
    static std::shared_ptr<Texture> Create(Picture picture);
    /// All transparent, to be filled by Update.
    static std::shared_ptr<Texture> Create(int width, int height, const Options& options);

    /// From the bytes of a PNG or JPEG; the placeholder when they are broken.
    static std::shared_ptr<Texture> Decode(std::string_view bytes, std::string_view name,
                                           const Options& options);
    /// A packaged picture, such as "art/ui.png". Only its size is read now, the pixels when it is first
    /// drawn.
    static std::shared_ptr<Texture> Load(const std::string& path, const Options& options);

    /// Has the picture read by another thread and brought to the card, in the frames that follow. Called for
    /// whatever a layout names.
    void ReadAhead();
    /// Off where nothing is drawn, or where each picture must be whole at once.
    static inline bool readsAhead = false;
    /// Whether pictures are still on that way.
    static bool IsReading();

    /// A grey chequer in place of what could not be read.
    static const std::shared_ptr<Texture>& Placeholder();
    static const std::shared_ptr<Texture>& White();

    ~Texture();
    Texture(const Texture&) = delete;

    int GetWidth() const { return width; }
    int GetHeight() const { return height; }
    Vec2 GetSize() const { return {float(width), float(height)}; }
    const std::string& GetName() const { return name; }
    void SetName(std::string newName) { name = std::move(newName); }

    /// Replaces a rectangle, counted from the upper left. `pixels` holds its rows closely packed: one byte a
    /// pixel for Alpha, else four. What lies outside the texture is refused and logged.
    void Update(int x, int y, int partWidth, int partHeight, const std::uint8_t* pixels);

private:
    friend class Renderer;
    friend class RenderTexture;
    Texture(int width, int height, const Options& options);

    /// The graphics card's number for it, after bringing there what is missing. 0 while another thread reads
    /// it, unless that is waited for.
    unsigned Prepare(bool waits = true);
    /// Makes room on the card; false when it has some already.
    bool Reserve();
    void UploadPicture();
    /// Brings what was read to the card, a part of it each frame.
    static void BringRead();
    /// So many bytes at most. Whether all of it is there.
    bool Bring(std::int64_t& budget);
    static const bool isPartOfFrame;
    void Upload(int x, int y, int partWidth, int partHeight, const std::uint8_t* pixels, int level = 0);

    int width;
    int height;
    Options options;
    std::string name;
    std::string file;                       ///< read when it is first drawn
    std::unique_ptr<Picture> sourcePicture; ///< likewise, for one made from pixels
    struct Reading;
    std::shared_ptr<Reading> reading; ///< by another thread, until all of it is on the card
    unsigned id = 0;
    int context = 0;
};
