/*
 * Fills in one stage of the adventure map and reports taps on it. SetInfo and SetChosen each store
 * their part of the state and then call UpdateStone, which picks the stone's sprite from both, so
 * the two can be called in either order. SetItem picks the decoration, but SetInfo decides whether
 * its holder is visible. A tap sends the zero-based index that SetInfo stored, while the label
 * shows that index plus one.
 */
#include "modes/adventure/WorldLevelPoint.h"

#include "app/HomeEvents.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

#include <array>

REFLECT(WorldLevelPoint, Component) {
    FIELDS(paths, grasses, itemHolder, items, starHolder, starFills, stone, number, lock);
    METHODS(OnTapped);
}

Vec2 GetPathOffset(PathDirection direction) {
    constexpr float x = 238, y = 119;
    // In the order of PathDirection, which is used as the index: TopLeft gives (-238, 119) and
    // None gives (0, 0). Reordering the enum means reordering this table.
    constexpr std::array<Vec2, 5> steps{{{-x, y}, {x, y}, {x, -y}, {-x, -y}, {0, 0}}};
    return steps[static_cast<std::size_t>(direction)];
}

/// Hides all variants if `shown` is out of range.
static void ShowOnly(const std::vector<Ref<SceneObject>>& variants, std::size_t shown) {
    for (std::size_t i = 0; i < variants.size(); ++i) variants[i]->SetActive(i == shown);
}
static void ShowVariant(const std::vector<Ref<SceneObject>>& variants, int variant) {
    // The check prevents a modulo by zero. With 14 variants, number 15 shows the one at index 1.
    if (!variants.empty()) ShowOnly(variants, static_cast<std::size_t>(variant) % variants.size());
}

void WorldLevelPoint::SetInfo(int place, int stars, bool isOpen) {
    index = place;
    isUnlocked = isOpen;
    number->SetText(std::to_string(index + 1));
    number->GetObject()->SetActive(isOpen);
    lock->SetActive(!isOpen);
    itemHolder->SetActive(isOpen);
    starHolder->SetActive(stars > 0);
    // With 2 stars, the fills 0 and 1 are active and the rest are hidden.
    for (int i = 0; i < std::ssize(starFills); ++i)
        starFills[static_cast<std::size_t>(i)]->SetActive(i < stars);
    UpdateStone();
}

void WorldLevelPoint::SetChosen(bool value) {
    isChosen = value;
    UpdateStone();
}

void WorldLevelPoint::UpdateStone() {
    // Being chosen takes precedence, so a chosen stage looks the same whether it's open or not.
    stone->SetSprite(SpriteCatalogue::Get(isChosen     ? "adventure/stage-chosen"
                                          : isUnlocked ? "adventure/stage"
                                                       : "adventure/stage-closed"));
}

void WorldLevelPoint::SetGlass(int variant) {
    ShowVariant(grasses, variant);
}

void WorldLevelPoint::SetItem(int variant) {
    ShowVariant(items, variant);
}

void WorldLevelPoint::SetPath(PathDirection direction) {
    ShowOnly(paths, static_cast<std::size_t>(direction));
}

void WorldLevelPoint::OnTapped() {
    HomeEvents::Emit(HomeEventId::OnPvELobbyLevelIndexChanged, index);
}
