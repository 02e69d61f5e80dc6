#include "ui/widgets/choices/RowMenu.h"

#include "app/util/CommonUtil.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutRebuild.h"

REFLECT(RowMenu, Component) {
    FIELDS(entryTemplate);
}

void RowMenu::Open(const Component* row, const std::string& forId, std::vector<Entry> entries) {
    shown = std::move(entries);
    CommonUtil::ShowCachedViews(entryTemplate, shown, buttons,
                                [this](Button& button, const Entry& entry, int index) {
                                    button.GetComponentInChildren<Label>()->SetText(entry.text);
                                    button.onClick.Clear();
                                    button.onClick.Add(Callback<>(this, [this, index] { OnClick(index); }));
                                });
    GetObject()->SetActive(true);
    id = forId;
    PlaceBeside(*row);
}

void RowMenu::OnClick(int index) {
    const auto chosen = shown[static_cast<std::size_t>(index)].onClick;
    const std::string forId = id;
    Close();
    chosen(forId);
}

void RowMenu::PlaceBeside(const Component& row) {
    LayoutRebuild::Now(GetObject());
    RectTransform& rect = *GetRectTransform();
    const Vec2 size = rect.GetSize();
    const Rect screen = rect.GetParentRect();
    const Rect place = row.GetRectTransform()->GetWorldRect();
    Vec2 corner = GetObject()->GetParent()->GetTransform()->ToLocal(place.Center()) - Vec2{0, size.y};
    corner.x = std::clamp(corner.x, screen.x, std::max(screen.x, screen.Max().x - size.x));
    corner.y = std::clamp(corner.y, screen.y, std::max(screen.y, screen.Max().y - size.y));
    rect.SetLocalPosition(corner + size * rect.GetPivot());
}
