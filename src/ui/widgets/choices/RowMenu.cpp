/*
 * Fills a small menu with a button for each entry, places it beside a row and closes it once the
 * row no longer stands for the same item. Open stores the id, the row and its centre, and OnFrame
 * and OnRowFilled compare the row with them later. Close only deactivates the object; OnDisabled
 * then forgets the row and the id.
 */
#include "ui/widgets/choices/RowMenu.h"

#include "app/util/CommonUtil.h"
#include "engine/core/Inside.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutRebuild.h"

REFLECT(RowMenu, Component) {
    FIELDS(entryTemplate);
    METHODS(Close);
}

static Vec2 GetCenter(const Component& row) {
    return row.GetRectTransform()->GetWorldRect().Center();
}

void RowMenu::Open(const Component* beside, const std::string& forId, std::vector<Entry> entries) {
    shownEntries = std::move(entries);
    const auto setupButton = [this](Button& button, const Entry& entry, int index) {
        Inside<Label>(button).SetText(entry.text);
        // The buttons are kept between openings, so a reused one would otherwise also run its
        // earlier handlers.
        button.onClick.Clear();
        button.onClick.Add(this, [this, index] { OnClick(index); });
    };
    CommonUtil::ShowCachedViews(entryTemplate, shownEntries, buttons, setupButton);
    GetObject()->SetActive(true);
    id = forId;
    row = beside;
    rowCenter = GetCenter(*row);
    PlaceBeside(*row);
}

void RowMenu::OnRowFilled(const Component* filled, const std::string& shownId) {
    if (row == filled && id != shownId) Close();
}

void RowMenu::OnFrame() {
    constexpr float tolerance = 16; // rows shrink while they are pressed
    const bool isRowVisible = row && row->IsActiveAndEnabled();
    // Measured from the place at opening, not from the last frame, so slow scrolling adds up: at 5
    // units per frame, the menu closes in the fourth (20 >= 16).
    const bool hasRowMoved = isRowVisible && (GetCenter(*row) - rowCenter).Length() >= tolerance;
    if (!isRowVisible || hasRowMoved) Close();
}

void RowMenu::OnDisabled() {
    // Otherwise, the touch that closes the menu would also click the row and open it again.
    if (row) EventSystem::DropClicks(*row->GetObject());
    row = nullptr;
    id.clear();
}

void RowMenu::OnClick(int index) {
    // Both are copied before Close, since OnDisabled clears the id, and the callback may open the
    // menu again, which replaces shownEntries.
    const auto onClick = shownEntries[static_cast<std::size_t>(index)].onClick;
    const std::string forId = id;
    Close();
    onClick(forId);
}

void RowMenu::PlaceBeside(const Component& beside) {
    // The size read below must already fit the new entries.
    LayoutRebuild::Now(GetObject());
    constexpr float overlap = 12;
    RectTransform& rect = *GetRectTransform();
    const Vec2 size = rect.GetSize();
    const Rect screen = rect.GetParentRect();
    const Transform& parent = *GetObject()->GetParent()->GetTransform();
    const Rect rowInWorld = beside.GetRectTransform()->GetWorldRect();
    const Vec2 rowMin = parent.ToLocal(rowInWorld.Min());
    const Vec2 rowMax = parent.ToLocal(rowInWorld.Max());
    // The menu is below the right end of the row, or above it if there's no room below.
    Vec2 corner{rowMax.x - size.x - 2 * overlap, rowMin.y - size.y + overlap};
    // For a row from y = 100 to 180, a menu 150 high and a screen starting at 0, the corner is at
    // 100 - 150 + 12 = -38, so it moves to 180 - 12 = 168.
    if (corner.y < screen.y) corner.y = rowMax.y - overlap;
    // The inner max keeps the upper bound from falling below the lower one, which std::clamp
    // forbids, if the menu is larger than the screen.
    corner.x = std::clamp(corner.x, screen.x, std::max(screen.x, screen.Max().x - size.x));
    corner.y = std::clamp(corner.y, screen.y, std::max(screen.y, screen.Max().y - size.y));
    rect.SetLocalPosition(corner + size * rect.GetPivot());
}
