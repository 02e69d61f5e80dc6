/*
 * Cuts the cursor drawings out of one sheet and gives the window the one that fits the hovered
 * object and the mouse button. InitManager fills the map of drawings and subscribes to hover
 * events. After that, OnFrame searches from the hovered object upwards and passes a changed result
 * to SetCursor. A change of the cursor or of the button ends in UpdateWindowCursor, which does
 * nothing while the map is empty.
 */
#include "ui/keys/CursorManager.h"

#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/graphics/Window.h"
#include "engine/stage/Stage.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Input.h"
#include "engine/ui/Selectable.h"
#include "ui/keys/CursorSource.h"

#include <algorithm>
#include <cmath>

REFLECT(CursorType) {
    VALUES(arrow, hand);
}
REFLECT(CursorManager, Component) {}
REFLECT(CursorSource, Component) {
    FIELDS(cursor);
}

// Touches the instance after the first scene, so no layout has to contain this component.
static const Scenes::StartHook begin(Scenes::StartHook::AfterFirstScene, &CursorManager::TouchInstance);

// Copies row by row, because the rows of the cut-out aren't adjacent in the sheet: 32 by 32 pixels
// take 32 copies of 128 bytes. The rect must lie within the sheet, as nothing clamps it.
static Picture Crop(const Picture& sheet, const Rect& rect) {
    constexpr int bytesPerPixel = 4;
    Picture cropped(static_cast<int>(rect.Size().x), static_cast<int>(rect.Size().y));
    for (int y = 0; y < cropped.height; ++y) {
        const auto* row = sheet.At(static_cast<int>(rect.Min().x), static_cast<int>(rect.Min().y) + y);
        std::copy_n(row, cropped.width * bytesPerPixel, cropped.At(0, y));
    }
    return cropped;
}

void CursorManager::InitManager() {
    constexpr const char* file = "sheets/cursors.png";
    const auto sheet = SpriteCatalogue::FindSheet("cursors");
    const auto bytes = Resources::Read(file);
    const auto picture = bytes ? Picture::Decode(*bytes, file) : std::nullopt;
    if (!sheet || !picture) return;
    for (const auto& [name, sprite] : sheet->GetSprites()) {
        // With a size of 32 by 32 and a pivot of (0.25, 0.75), the hotspot is (8, 8).
        const Vec2 size = sprite->rect.Size();
        // Pivots are shares of the size, from the bottom left; hotspots are pixels from the top left.
        const Vec2 tip = {std::round(sprite->pivot.x * size.x), std::round((1 - sprite->pivot.y) * size.y)};
        // Keeps the part after the last slash, so "cursors/hand_down" becomes "hand_down". Without
        // a slash, npos + 1 wraps to 0 and the whole name stays.
        cursors[name.substr(name.rfind('/') + 1)] = {.picture = Crop(*picture, sprite->rect), .hotspot = tip};
    }
    EventSystem::onHovered.Add(this, [this](SceneObject* object) { hovered = object; });
    ResetCursor();
}

// The nearest object decides, and on the same object a CursorSource goes before a Selectable. An
// unusable Selectable ends the search with the default cursor, so a usable one further up can't
// turn it into a hand.
CursorType CursorManager::FindCursor() const {
    for (const SceneObject* object = hovered; object; object = object->GetParent()) {
        const auto* source = object->GetComponent<CursorSource>();
        if (source && source->IsActiveAndEnabled()) return source->cursor;
        if (const auto* selectable = object->GetComponent<Selectable>())
            return selectable->IsUsable() ? CursorType::hand : defaultCursor;
    }
    return defaultCursor;
}

void CursorManager::OnFrame() {
    const CursorType found = FindCursor();
    // Compares with lastFound rather than currentCursor. Otherwise a cursor that other code has
    // set would be replaced in the next frame.
    if (found != lastFound) {
        lastFound = found;
        SetCursor(found);
    }
    const auto touches = Input::GetTouches();
    const bool isDown = std::ranges::any_of(touches, [](const Input::Touch& touch) {
        return touch.finger == 0 && touch.phase != Input::Touch::Phase::Ended;
    });
    if (isDown == mouseIsDown) return;
    mouseIsDown = isDown;
    UpdateWindowCursor();
}

void CursorManager::SetCursor(CursorType type) {
    currentCursor = type;
    UpdateWindowCursor();
}

std::string CursorManager::GetPictureName() const {
    const std::string name = std::string(NameOf(currentCursor)) + (mouseIsDown ? "_down" : "");
    // The map is sorted by name, so the fallback is the alphabetically first drawing, such as
    // "arrow".
    return cursors.contains(name) || cursors.empty() ? name : cursors.begin()->first;
}

void CursorManager::UpdateWindowCursor() const {
    if (cursors.empty() || !Stage::IsOpen()) return;
    constexpr Vec2 deltaHotspot{2, 2}; // in the drawings of pressed cursors, the tip is this much further in
    // Since the map isn't empty here, GetPictureName returns one of its keys and at() can't throw.
    // A hotspot of (8, 8) becomes (10, 10) while the button is pressed.
    const Cursor& cursor = cursors.at(GetPictureName());
    const Vec2 hotspot = mouseIsDown ? cursor.hotspot + deltaHotspot : cursor.hotspot;
    Stage::GetWindow().SetCursor(cursor.picture, hotspot);
}
