#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/text/Font.h"

#include <cstdint>
#include <optional>
#include <unordered_map>
#include <vector>

/// Pages of drawn glyphs, from which all texts are painted. The owner of the textures calls Tidy at the start
/// of a frame and uploads, before painting, what ChangedSince names:
///
///     for (int page = 0; page < atlas.PageCount(); ++page) {
///         const GlyphAtlas::Area changed = atlas.ChangedSince(page, uploaded);
///         if (changed.width > 0) Upload(page, changed, atlas.Copy(page, changed));
///     }
///     uploaded = atlas.Version();
class GlyphAtlas {
public:
    /// The one that the client's texts share.
    static GlyphAtlas& Main();

    explicit GlyphAtlas(int pageSize = 2048, int maxPages = 3);

    struct Glyph {
        int page = 0;
        Vec2 size;   ///< in pixels; 0 when there is nothing to paint
        Vec2 offset; ///< from the pen on the base line to the lower left corner, in pixels
        Vec2 uvMin;  ///< texture coordinates of the lower left corner; the first row of a page is at 0
        Vec2 uvMax;  ///< of the upper right one
    };
    /// Draws the glyph at the first request. The result holds until the next call.
    const Glyph& Find(const Font& font, uint32_t glyph, const Font::GlyphStyle& style);
    /// A fully covered spot, for lines and areas; its uvMin and uvMax are equal.
    const Glyph& Solid() const { return solid; }

    int PageCount() const { return int(pages.size()); }
    /// Width and height of a page.
    int PageSize(int page) const { return pages[page].size; }
    /// Whether a page holds colours (emoji; RGBA, not premultiplied) instead of 8 bits of coverage.
    bool IsColored(int page) const { return pages[page].colored; }

    /// A part of a page, counted from its first row.
    struct Area {
        int x = 0;
        int y = 0;
        int width = 0;
        int height = 0;
    };
    /// Grows with every change.
    uint64_t Version() const { return version; }
    /// The part of a page that changed after that version; a page that is new since then is reported whole.
    Area ChangedSince(int page, uint64_t version) const;
    /// The pixels of a part, row after row.
    std::vector<uint8_t> Copy(int page, const Area& area) const;

    /// Starts anew when the pages have run full, or keeps those that it has when one frame alone fills them.
    /// Only call this between frames; within one, the atlas grows instead.
    void RestartIfFull();
    /// Forgets all glyphs and raises onRebuilt: what texts have laid out until then no longer matches the
    /// pages, which may also have another size or kind now.
    void StartAnew();
    /// Changes when the atlas starts anew. TextLayout::Arrange looks at it by itself.
    int Generation() const { return generation; }
    Event<> onRebuilt;

private:
    /// A row of glyphs of about the same height.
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
    int pageLimit; ///< pages until it starts anew; more than usual while one frame needs them
    bool isFull = false;
    bool hasJustRestarted = false; ///< It has started anew, and no frame has drawn since.
    uint64_t checkedVersion = 0;   ///< The version that Tidy saw last.
    std::vector<Page> pages;
    std::unordered_map<uint64_t, Glyph> glyphs;
    Glyph solid;
    Font::Bitmap drawn;
    uint64_t version = 0;
    int generation = 0;
};
