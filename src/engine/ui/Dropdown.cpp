#include "engine/ui/Dropdown.h"

#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/TouchArea.h"
#include "engine/ui/WidgetParts.h"

#include <algorithm>

REFLECT(Dropdown, Selectable) {
    FIELDS(options, value, label, list, onValueChanged);
    METHODS(SetValue, Open, Close);
}

namespace {

constexpr float entryHeight = 80;
/// Between the list and both the dropdown and the edge of the screen.
constexpr float margin = 8;

void AddEntry(SceneObject& content) {
    using namespace WidgetParts;
    Image* back = AddImage(content, "Entry", "top 100%x80", "ui/rounded");
    back->SetColor(FindColor("ink-light"));
    SceneObject& entry = *back->GetObject();
    Image* chosen = AddImage(entry, "Chosen", "fill", "ui/rounded");
    chosen->SetColor(FindColor("accent-light"));
    Label* option = AddLabel(entry, "label", "ink", 30);
    option->GetRectTransform()->SetOffsets({24, 0}, {-24, 0});
    ShrinkToFit(*option);
    entry.AddComponent<Toggle>()->checkmark = chosen;
}

const LayoutTag tag("dropdown", "Image, Dropdown, PressEffect", [](SceneObject& object) {
    using namespace WidgetParts;
    object.GetComponent<Image>()->SetSprite(SpriteCatalogue::Get("ui/field"));
    auto& dropdown = *object.GetComponent<Dropdown>();
    dropdown.label = AddLabel(object, "label", "ink", 30);
    ShrinkToFit(*dropdown.label);
    dropdown.label->GetRectTransform()->SetOffsets({28, 0}, {-64, 0});
    AddImage(object, "Arrow", "right -20,0 40x40", "icons/chevron-down")->SetColor(FindColor("ink"));

    dropdown.list = AddImage(object, "List", "fill", "ui/card")->GetObject();
    dropdown.list->SetActive(false);
    SceneObject& window = Add(*dropdown.list, "Window", "fill 16");
    window.AddComponent<TouchArea>();
    window.AddComponent<RectMask>();
    SceneObject& content = Add(window, "Content", "top 100%x80");
    window.AddComponent<ScrollView>()->content = content.GetRectTransform();
    AddEntry(content);
});

} // namespace

void Dropdown::SetValue(int index) {
    Set(index, true);
}
void Dropdown::SetValueSilently(int index) {
    Set(index, false);
}

void Dropdown::Set(int index, bool tells) {
    const int last = static_cast<int>(options.size()) - 1;
    const int before = std::exchange(value, std::max(0, std::min(index, last)));
    ShowValue();
    if (tells && value != before) onValueChanged(value);
}

void Dropdown::SetOptions(std::vector<std::string> texts) {
    options = std::move(texts);
    Close();
    Set(value, true);
}

void Dropdown::ShowValue() {
    if (label) label->SetText(options.empty() ? std::string() : options[static_cast<std::size_t>(value)]);
}

void Dropdown::OnFieldsSet() {
    Set(value, false);
}

void Dropdown::OnDisabled() {
    Selectable::OnDisabled();
    Close();
}

void Dropdown::Open() {
    if (IsOpen() || !IsUsable() || !list || options.empty()) return;
    SceneObject* top = nullptr;
    for (SceneObject* above = GetObject(); above; above = above->GetParent()) {
        if (above->GetComponent<Canvas>()) top = above;
    }
    if (!top) return;

    screen = SceneObject::CreateDetached("Dropdown", true);
    screen->GetRectTransform()->Read("fill");
    auto* canvas = screen->AddComponent<Canvas>();
    canvas->SetSortsItself(true);
    const Canvas& around = *Canvas::Of(GetObject());
    canvas->SetSortingLayer(around.GetSortingLayer());
    canvas->SetSortingOrder(around.GetSortingOrder() + 1);
    screen->AddComponent<TouchArea>();
    screen->AddComponent<Button>()->onClick.Add(this, &Dropdown::Close);
    screen->SetParent(top, false);

    SceneObject* opened = list->Copy(screen);
    opened->SetActive(true);
    FillList(*opened);
    Mark(value);
    EventSystem::Select(GetObject());
    EventSystem::PushBackHandler(Callback<>(this, &Dropdown::Close));
}

/// Puts the list below the dropdown, or above it when there is more room.
void Dropdown::FillList(SceneObject& opened) {
    const RectTransform& whole = *screen->GetRectTransform();
    const Rect own = GetRectTransform()->GetRect();
    const Rect place = Rect::FromCorners(whole.ToLocal(GetRectTransform()->ToWorld(own.Min())),
                                         whole.ToLocal(GetRectTransform()->ToWorld(own.Max())));
    const float below = place.y - whole.GetRect().y - 2 * margin;
    const float above = whole.GetRect().Max().y - place.Max().y - 2 * margin;

    auto& view = Inside<ScrollView>(opened);
    RectTransform& rect = *opened.GetRectTransform();
    RectTransform& content = *view.content;
    SceneObject& pattern = *content.GetObject()->GetChildren().front();
    const float entry = pattern.GetRectTransform()->GetSize().y;
    const float length = entry * static_cast<float>(options.size());
    const float seen =
        visibleEntries > 0 ? std::min(length, entry * static_cast<float>(visibleEntries)) : length;
    const float wanted = seen + rect.GetSize().y - view.GetRectTransform()->GetSize().y;
    const bool opensUp = below < wanted && above > below;
    rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect.SetPivot({0, opensUp ? 0.0f : 1.0f});
    rect.SetSizeDelta({place.width, std::min(wanted, opensUp ? above : below)});
    rect.SetLocalPosition({place.x, opensUp ? place.Max().y + margin : place.y - margin});
    content.SetSize(1, length);

    for (int i = 0; i < static_cast<int>(options.size()); ++i) {
        SceneObject* object = i == 0 ? &pattern : pattern.Copy(content.GetObject());
        object->GetRectTransform()->SetAnchoredPosition({0, -entry * static_cast<float>(i)});
        Inside<Label>(*object).SetText(options[static_cast<std::size_t>(i)]);
        OnEntryMade(i, *object);
        auto* toggle = object->GetComponent<Toggle>();
        toggle->onValueChanged.Add(this, [this, i](bool) { Pick(i); });
    }
}

/// Shows an option as the one that Return would take, and brings it into sight.
void Dropdown::Mark(int index) {
    const int last = static_cast<int>(options.size()) - 1;
    marked = std::clamp(index, 0, last);
    auto& view = Inside<ScrollView>(*screen);
    const auto entries = view.GetComponentsInChildren<Toggle>();
    for (int i = 0; i <= last; ++i) entries[static_cast<std::size_t>(i)]->SetValueSilently(i == marked);
    // One that fits would be pulled away from its place.
    if (view.GetSeenShare().y < 1)
        view.SetValueSilently({0, 1 - static_cast<float>(marked) / static_cast<float>(last)});
}

bool Dropdown::OnKeyInput(const InputEvent& event) {
    if (!IsOpen() || event.type != InputEvent::Type::KeyDown) return Selectable::OnKeyInput(event);
    const Vec2 arrow = DirectionOf(event.key);
    if (arrow.y != 0) Mark(marked - static_cast<int>(arrow.y));
    if (event.key == Key::Return && !event.repeated) Pick(marked);
    return arrow != Vec2() || event.key == Key::Return;
}

void Dropdown::Pick(int index) {
    Close();
    SetValue(index);
}

void Dropdown::Close() {
    if (!screen) return;
    EventSystem::RemoveBackHandler(Callback<>(this, &Dropdown::Close));
    screen->DestroyNow();
}
