/*
 * Packs small pictures into squares of shared 1024-pixel render textures. Borrow rounds a picture
 * up to a square size, then takes a free square on a page of that size or starts a new page. The
 * list of pages holds only weak pointers; the slots own their page, so it goes with its last slot.
 */
#include "engine/graphics/TextureSlot.h"

#include "engine/graphics/GraphicsContext.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/Texture.h"

#include <algorithm>
#include <vector>

/// A texture divided into squares of one size.
struct TextureSlot::Page {
    static constexpr std::size_t PageSide = 1024;

    // One flag for each square: a side of 256 gives 4 * 4 = 16.
    explicit Page(std::size_t squareSide)
        : squareSide(squareSide)
        , isTaken(PageSide / squareSide * (PageSide / squareSide)) {}

    bool IsLost() const { return context != GraphicsContext::Current(); }

    std::shared_ptr<RenderTexture> target = RenderTexture::Borrow(PageSide, PageSide);
    int context = GraphicsContext::Current();
    std::size_t squareSide;
    std::vector<bool> isTaken;
};

std::shared_ptr<const TextureSlot> TextureSlot::Borrow(Vec2 pixels) {
    const float longest = std::max(pixels.x, pixels.y);
    // The negation also turns away a NaN, which fails both comparisons.
    if (!(longest > 0 && longest <= Page::PageSide)) return nullptr;
    std::size_t side = 128; // few different sizes, so that many pictures share a texture
    while (static_cast<float>(side) < longest) side *= 2;

    static std::vector<std::weak_ptr<Page>> pages;
    std::erase_if(pages, [](const auto& page) { return page.expired(); });
    const auto take = [](const std::shared_ptr<Page>& page, std::size_t number) {
        return std::shared_ptr<TextureSlot>(new TextureSlot(page, number));
    };
    // A page from an earlier context still has slots that point to it, but takes no new ones.
    for (const auto& one : pages) {
        const auto page = one.lock(); // not null, since expired pages have just been removed
        const auto free = std::ranges::find(page->isTaken, false);
        if (page->squareSide == side && !page->IsLost() && free != page->isTaken.end())
            return take(page, static_cast<std::size_t>(free - page->isTaken.begin()));
    }
    const auto page = std::make_shared<Page>(side);
    pages.push_back(page);
    return take(page, 0);
}

TextureSlot::TextureSlot(std::shared_ptr<Page> on, std::size_t number)
    : page(std::move(on))
    , number(number) {
    const std::size_t columns = Page::PageSide / page->squareSide;
    const auto side = static_cast<float>(page->squareSide);
    // With a side of 256, number 5 lies in column 1 and row 1, at (256, 256).
    area = {static_cast<float>(number % columns) * side, static_cast<float>(number / columns) * side, side,
            side};
    page->isTaken[number] = true;
}

TextureSlot::~TextureSlot() {
    page->isTaken[number] = false;
}

bool TextureSlot::IsLost() const {
    return page->IsLost();
}

const std::shared_ptr<RenderTexture>& TextureSlot::GetTarget() const {
    return page->target;
}

Rect TextureSlot::GetUv(Vec2 pixels) const {
    constexpr float PageSide = Page::PageSide;
    // The area counts from the bottom, texture coordinates from the top. A picture 100 high in a
    // slot at y = 256 begins at 1 - 356 / 1024, its upper edge.
    return {area.x / PageSide, 1 - (area.y + pixels.y) / PageSide, pixels.x / PageSide, pixels.y / PageSide};
}
