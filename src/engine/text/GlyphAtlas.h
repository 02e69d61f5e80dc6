#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/text/Font.h"

#include <cstdint>
#include <optional>
#include <unordered_map>
#include <vector>

/// Pages of drawn glyphs, from which all texts are painted. The owner of the textures calls RestartIfFull at
/// the start of each frame. Before painting, it uploads what ChangedSince returns:
///
///     for (int page = 0; page < atlas.PageCount(); ++page) {
///         const GlyphAtlas::Area changed = atlas.ChangedSince(page, uploaded);
///         if (changed.width > 0) Upload(page, changed, atlas.Copy(page, changed));
///     }
///     uploaded = atlas.Version();
class GlyphAtlas {
public:
    /// The atlas that all of the client's texts share.
    static GlyphAtlas& Main();

    explicit GlyphAtlas(int pageSize = 2048, int maxPages = 3);

    struct Glyph {
        int page = 0;
        Vec2 size;   ///< in pixels; 0 if there's nothing to paint
        Vec2 offset; ///< from the pen on the baseline to the lower left corner, in pixels
        Vec2 uvMin;  ///< texture coordinates of the lower left corner; a page's first row is at 0
        Vec2 uvMax;  ///< texture coordinates of the upper right corner
    };
    /// Draws the glyph when it is first requested. The reference is valid until the next call.
    const Glyph& Find(const Font& font, uint32_t glyph, const Font::GlyphStyle& style);
    /// A fully covered spot, for painting lines and areas. Its uvMin and uvMax are equal.
    const Glyph& Solid() const { return solid; }

    int PageCount() const { return int(pages.size()); }
    /// The width and height of a page.
    int PageSize(int page) const { return pages[page].size; }
    /// Whether a page holds colours (RGBA, not premultiplied, for emoji) instead of 8-bit coverage.
    bool IsColored(int page) const { return pages[page].colored; }

    /// A rectangle of a page, where y counts rows from the top.
    struct Area {
        int x = 0;
        int y = 0;
        int width = 0;
        int height = 0;
    };
    /// Increases with every change.
    uint64_t Version() const { return version; }
    /// Returns the part of a page that has changed since this version: all of it if the page is newer.
    Area ChangedSince(int page, uint64_t version) const;
    /// Returns the pixels of `area`, row by row.
    std::vector<uint8_t> Copy(int page, const Area& area) const;

    /// Restarts the atlas if its pages are full. If a single frame has filled them, keeps all of them
    /// instead. Only call this between frames; within a frame, the atlas grows.
    void RestartIfFull();
    /// Discards all glyphs and raises onRebuilt. Texts that have been laid out no longer match the pages,
    /// which may also have another size or kind now.
    void Restart();
    /// Changes when the atlas restarts. TextLayout::Arrange checks it by itself.
    int Generation() const { return generation; }
    Event<> onRebuilt;

private:
    /// A row of glyphs of similar heights.
    struct Shelf {
        int y;
        int height;
        int used;
    };
    struct Change {
        uint64_t version;
        Area area;
    };
    struct Page {
        int size;
        bool colored;
        std::vector<uint8_t> pixels;
        std::vector<Shelf> shelves;
        std::vector<Change> changes;
    };

    void Reset();
    Glyph Pack(const Font::Bitmap& bitmap);
    Page& AddPage(int size, bool isColored);
    static std::optional<Area> Reserve(Page& page, int width, int height);
    void Write(Page& page, const Area& place, const Font::Bitmap& bitmap);

    int pageSize;
    int maxPages;
    int pageLimit; ///< the atlas is full if it needs more pages; raised if one frame needs more
    bool isFull = false;
    bool hasJustRestarted = false; ///< it has restarted, and no frame has drawn glyphs since
    uint64_t checkedVersion = 0;   ///< the version that RestartIfFull saw last
    std::vector<Page> pages;
    std::unordered_map<uint64_t, Glyph> glyphs;
    Glyph solid;
    Font::Bitmap drawn;
    uint64_t version = 0;
    int generation = 0;
};
