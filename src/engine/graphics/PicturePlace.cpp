/*
 * Shares textures among small pictures by cutting each into a grid of equal places. The list of
 * pages holds them only weakly, while every place keeps its page alive, so a page goes with its
 * last place. Creating a place marks it as taken and destroying it frees it for the next Borrow.
 */
#include "engine/graphics/PicturePlace.h"

#include "engine/graphics/GraphicsContext.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/Texture.h"

#include <algorithm>
#include <cmath>
#include <vector>

/// A texture cut into places of one size.
struct PicturePlace::Page {
    static constexpr int Length = 1024;

    explicit Page(Vec2 place)
        : place(place)
        , columns(static_cast<std::size_t>(Length / place.x))
        , isTaken(columns * static_cast<std::size_t>(Length / place.y)) {}

    bool IsLost() const { return context != GraphicsContext::Current(); }

    std::shared_ptr<RenderTexture> target = RenderTexture::Borrow(Length, Length);
    int context = GraphicsContext::Current();
    Vec2 place;
    // Must be declared before isTaken, whose size is computed from it.
    std::size_t columns;
    std::vector<bool> isTaken;
};

std::shared_ptr<const PicturePlace> PicturePlace::Borrow(Vec2 pixels) {
    // Few sizes, so that many fit together.
    constexpr float Step = 64;
    // A picture of 100x30 gets a place of 128x64, so its page has 8 columns and 16 rows.
    const Vec2 place = {std::ceil(pixels.x / Step) * Step, std::ceil(pixels.y / Step) * Step};
    // Written as a negation so that NaN is refused, too.
    if (!(place.x > 0 && place.y > 0 && std::max(place.x, place.y) <= Page::Length)) return nullptr;

    static std::vector<std::weak_ptr<Page>> pages;
    // With expired pages gone, each lock below yields a page.
    std::erase_if(pages, [](const auto& page) { return page.expired(); });
    for (const auto& one : pages) {
        const auto page = one.lock();
        const auto free = std::find(page->isTaken.begin(), page->isTaken.end(), false);
        // A lost page is passed over even if it has room; it remains until its holders let go.
        if (page->IsLost() || page->place != place || free == page->isTaken.end()) continue;
        return std::shared_ptr<PicturePlace>(
            new PicturePlace(page, static_cast<std::size_t>(free - page->isTaken.begin())));
    }
    const auto page = std::make_shared<Page>(place);
    pages.push_back(page);
    return std::shared_ptr<PicturePlace>(new PicturePlace(page, 0));
}

// The area is computed from the members `page` and `number`, which must therefore be declared
// before it. Place 9 on a page with 8 columns of 128x64 is in column 1 and row 1, so it starts at
// (128, 64).
PicturePlace::PicturePlace(std::shared_ptr<Page> on, std::size_t number)
    : page(std::move(on))
    , number(number)
    , area(static_cast<float>(number % page->columns) * page->place.x,
           static_cast<float>(number / page->columns) * page->place.y, page->place.x, page->place.y) {
    page->isTaken[number] = true;
}

PicturePlace::~PicturePlace() {
    page->isTaken[number] = false;
}

bool PicturePlace::IsLost() const {
    return page->IsLost();
}

const std::shared_ptr<RenderTexture>& PicturePlace::GetTarget() const {
    return page->target;
}

Rect PicturePlace::GetUv(Vec2 pixels) const {
    constexpr float Length = Page::Length;
    // The area is measured from the bottom but uv from the top, so the picture's upper edge is
    // subtracted from 1. With area.y = 64 and a height of 30, uv starts at 1 - 94 / 1024.
    return {area.x / Length, 1 - (area.y + pixels.y) / Length, pixels.x / Length, pixels.y / Length};
}
