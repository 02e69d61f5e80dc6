#include "Sheet.h"

#include "Dyes.h"

#include <algorithm>
#include <filesystem>
#include <fmt/os.h>
#include <fmt/ranges.h>
#include <future>
#include <stdexcept>

#define STB_RECT_PACK_IMPLEMENTATION
#define STBRP_STATIC
#include <stb/stb_rect_pack.h>

namespace {

/// One of a page's pictures: the ending of its file name, and how it converts a drawing's pixels.
struct Layer {
    const char* ending;
    std::uint32_t (*convert)(std::uint32_t pixel, bool dyed);
};
using Layers = std::span<const Layer>;
constexpr auto AsDrawn = [](std::uint32_t pixel, bool) { return pixel; };
constexpr Layer Plain[] = {{"", AsDrawn}};
constexpr Layer Undyed[] = {{"_color", AsDrawn}};
constexpr Layer Dyed[] = {{"_color", Dyes::Color}, {"_line", Dyes::Line}, {"_splat0", Dyes::Splat}};

struct Page {
    std::string stem;
    Layers layers;
    int width = 0, height = 0;
    std::vector<std::pair<const Drawing*, Place>> sprites;

    std::string Name() const { return std::filesystem::path(stem).filename().string(); }
};

/// The sizes of drawings, in squares of Sheet::Bleed. Width and height are swapped, because more of our
/// drawings fit onto a page that way.
using Boxes = std::vector<stbrp_rect>;

/// Converts a sprite's width or height to squares, including the repeated edges.
int SquaresFor(int length) {
    return (length - 1) / Sheet::Bleed + 3;
}

/// Places as many boxes as fit onto a page of this size, in squares. Returns whether all fit.
bool TryPack(Boxes& boxes, int pageWidth, int pageHeight) {
    std::vector<stbrp_node> nodes(pageHeight);
    stbrp_context context;
    stbrp_init_target(&context, pageHeight, pageWidth, nodes.data(), int(nodes.size()));
    return stbrp_pack_rects(&context, boxes.data(), int(boxes.size()));
}

/// Packs everything onto the smallest possible page, or as much as fits onto the largest one.
void PackTightly(Boxes& boxes) {
    constexpr int largest = Sheet::PageSize / Sheet::Bleed;
    for (int size = 128 / Sheet::Bleed; size < largest; size *= 2) {
        if (TryPack(boxes, size, size)) return;
        if (TryPack(boxes, size * 2, size)) return;
    }
    TryPack(boxes, largest, largest); // the boxes that don't fit go onto the next page
}

/// The name of a page's files without their endings: "ui", "ui-2" and so on.
std::string StemOf(const std::string& stem, std::size_t page) {
    return page ? fmt::format("{}-{}", stem, page + 1) : stem;
}

/// Adds as many pages as the drawings need.
void AddPages(std::span<const Drawing> drawings, Layers layers, const std::string& stem,
              std::vector<Page>& pages) {
    const std::size_t firstPage = pages.size();
    const std::vector<Place> places = Sheet::Arrange(drawings);
    for (std::size_t i = 0; i < drawings.size(); i++) {
        const Place& place = places[i];
        const Picture& picture = drawings[i].picture;
        const std::size_t index = firstPage + place.page;
        while (pages.size() <= index) pages.push_back({StemOf(stem, pages.size()), layers});
        Page& page = pages[index];
        page.sprites.emplace_back(&drawings[i], place);
        // SquaresFor includes a margin of one square on each side. `place` is after the first margin.
        const int right = place.x + (SquaresFor(picture.width) - 1) * Sheet::Bleed;
        const int bottom = place.y + (SquaresFor(picture.height) - 1) * Sheet::Bleed;
        page.width = std::max(page.width, right);
        page.height = std::max(page.height, bottom);
    }
}

void WriteTable(const Page& page) {
    auto table = fmt::output_file(page.stem + ".json");
    table.print("{{\n  \"image\": \"{}{}.png\",\n  \"sprites\": {{", page.Name(), page.layers[0].ending);
    const char* separator = "\n";
    for (const auto& [drawing, place] : page.sprites) {
        table.print("{}    \"{}\": {{ \"rect\": [{}, {}, {}, {}], \"border\": [{:g}], \"pivot\": [{:.4g}], "
                    "\"scale\": {:.4g} }}",
                    separator, drawing->name, place.x, place.y, drawing->picture.width,
                    drawing->picture.height, fmt::join(drawing->border, ", "),
                    fmt::join(drawing->pivot, ", "), drawing->scale);
        separator = ",\n";
    }
    table.print("\n  }}\n}}\n");
}

void WriteAtlas(const std::vector<Page>& pages, const std::string& file) {
    auto atlas = fmt::output_file(file);
    for (const Page& page : pages) {
        atlas.print("{}.png\nsize: {}, {}\n", page.Name(), page.width, page.height);
        for (const auto& [drawing, place] : page.sprites)
            atlas.print("{}\nat: {}, {}\nsize: {}, {}\noriginal: {}\noffset: {}\n", drawing->name, place.x,
                        place.y, drawing->picture.width, drawing->picture.height,
                        fmt::join(drawing->original, ", "), fmt::join(drawing->offset, ", "));
    }
}

void WritePicture(const Page& page, const Layer& layer) {
    Picture sheet{page.width, page.height};
    for (const auto& [drawing, place] : page.sprites) {
        const Picture& from = drawing->picture;
        for (int y = -Sheet::Bleed; y < from.height + Sheet::Bleed; y++) {
            for (int x = -Sheet::Bleed; x < from.width + Sheet::Bleed; x++) {
                const std::uint32_t nearest =
                    from.At(std::clamp(x, 0, from.width - 1), std::clamp(y, 0, from.height - 1));
                sheet.At(place.x + x, place.y + y) = layer.convert(nearest, drawing->dyed);
            }
        }
    }
    sheet.Save(page.stem + layer.ending + ".png");
}

/// Removes the pages of an earlier run, which may have written more of them, or other pictures for each.
void RemovePages(const std::string& stem) {
    for (std::size_t page = 0;; page++) {
        int removed = 0;
        for (const char* ending : {".json", ".png", "_color.png", "_line.png", "_splat0.png"})
            removed += std::filesystem::remove(StemOf(stem, page) + ending);
        if (removed == 0) return;
    }
}

} // namespace

std::vector<Place> Sheet::Arrange(std::span<const Drawing> drawings) {
    Boxes waiting;
    for (std::size_t i = 0; i < drawings.size(); i++) {
        const auto& [width, height, pixels] = drawings[i].picture;
        if (std::max(width, height) + 2 * Bleed > PageSize)
            throw std::runtime_error(drawings[i].name + " is larger than a page");
        waiting.push_back({int(i), SquaresFor(height), SquaresFor(width)}); // swapped, see Boxes
    }
    std::vector<Place> places(drawings.size());
    for (int page = 0; !waiting.empty(); page++) {
        PackTightly(waiting);
        for (const stbrp_rect& box : waiting) {
            if (!box.was_packed) continue;
            places[box.id] = {page, (box.y + 1) * Bleed, (box.x + 1) * Bleed}; // swapped back
        }
        std::erase_if(waiting, [](const stbrp_rect& box) { return box.was_packed; });
    }
    return places;
}

void Sheet::Write(std::vector<Drawing> drawings, const std::filesystem::path& table) {
    const std::string stem = std::filesystem::path(table).replace_extension();
    const bool isForSkeletons = table.extension() == ".atlas";
    std::vector<Page> pages;
    if (isForSkeletons && std::ranges::any_of(drawings, &Drawing::dyed)) {
        const auto undyed = std::ranges::stable_partition(drawings, &Drawing::dyed);
        AddPages({drawings.begin(), undyed.begin()}, Dyed, stem, pages);
        AddPages(undyed, Undyed, stem, pages);
    } else {
        AddPages(drawings, Plain, stem, pages);
    }

    RemovePages(stem);
    std::vector<std::future<void>> pictures;
    for (const Page& page : pages) {
        for (const Layer& layer : page.layers)
            pictures.push_back(
                std::async(std::launch::async, WritePicture, std::cref(page), std::cref(layer)));
        if (!isForSkeletons) WriteTable(page);
    }
    for (auto& picture : pictures) picture.get();
    if (isForSkeletons) WriteAtlas(pages, table);
}
