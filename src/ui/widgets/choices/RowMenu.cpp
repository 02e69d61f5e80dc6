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

static Vec2 FindPlace(const Component& row) {
    return row.GetRectTransform()->GetWorldRect().Center();
}

void RowMenu::Open(const Component* beside, const std::string& forId, std::vector<Entry> entries) {
    shown = std::move(entries);
    CommonUtil::ShowCachedViews(entryTemplate, shown, buttons,
                                [this](Button& button, const Entry& entry, int index) {
                                    Inside<Label>(button).SetText(entry.text);
                                    button.onClick.Clear();
                                    button.onClick.Add(Callback<>(this, [this, index] { OnClick(index); }));
                                });
    GetObject()->SetActive(true);
    id = forId;
    row = beside;
    rowPlace = FindPlace(*row);
    PlaceBeside(*row);
}

void RowMenu::OnRowFilled(const Component* filled, const std::string& shownId) {
    if (row == filled && id != shownId) Close();
}

void RowMenu::OnFrame() {
    constexpr float pressed = 16; // rows give way under a finger
    const bool isThere = row && row->IsActiveAndEnabled() && (FindPlace(*row) - rowPlace).Length() < pressed;
    if (!isThere) Close();
}

void RowMenu::OnDisabled() {
    // The touch that closes it would open it again.
    if (row) EventSystem::DropClicks(*row->GetObject());
    row = nullptr;
    id.clear();
}

void RowMenu::OnClick(int index) {
    const auto chosen = shown[static_cast<std::size_t>(index)].onClick;
    const std::string forId = id;
    Close();
    chosen(forId);
}

void RowMenu::PlaceBeside(const Component& beside) {
    LayoutRebuild::Now(GetObject());
    constexpr float overlap = 12;
    RectTransform& rect = *GetRectTransform();
    const Vec2 size = rect.GetSize();
    const Rect screen = rect.GetParentRect();
    const Rect world = beside.GetRectTransform()->GetWorldRect();
    const Transform& parent = *GetObject()->GetParent()->GetTransform();
    const Vec2 low = parent.ToLocal({world.x, world.y}), high = parent.ToLocal(world.Max());
    Vec2 corner{high.x - size.x - 2 * overlap, low.y - size.y + overlap};
    if (corner.y < screen.y) corner.y = high.y - overlap;
    corner.x = std::clamp(corner.x, screen.x, std::max(screen.x, screen.Max().x - size.x));
    corner.y = std::clamp(corner.y, screen.y, std::max(screen.y, screen.Max().y - size.y));
    rect.SetLocalPosition(corner + size * rect.GetPivot());
}
