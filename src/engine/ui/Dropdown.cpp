/*
 * Opens a copy of the template list on a canvas of its own and turns the player's choice into a
 * new value. Open creates the overlay, FillList sizes the list and makes an entry for each option,
 * and PlaceList puts it next to the dropdown. A click on an entry and the Return key both end in
 * Pick, which closes the list before it sets the value. The open list lives below `overlay`, whose
 * existence is what counts as being open.
 */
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

/// Distance of the open list from the dropdown and from the edge of the screen.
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
    // The checkmark doubles as the highlight: Highlight turns on the toggle of one entry and turns
    // off the others.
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
    // The template stays hidden; Open activates its copy.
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
    const int before = value;
    SetValueSilently(index);
    // Compares the values after clamping. With three options and value 2, SetValue(7) ends at 2
    // again and raises nothing.
    if (value != before) onValueChanged(value);
}

void Dropdown::SetValueSilently(int index) {
    const int last = static_cast<int>(options.size()) - 1;
    // The lower bound is applied last, so that an empty list, where `last` is -1, gives 0.
    value = std::max(0, std::min(index, last));
    UpdateLabel();
}

void Dropdown::SetOptions(std::vector<std::string> texts) {
    options = std::move(texts);
    // The open entries hold indexes into the old options, so they have to go first.
    Close();
    SetValue(value); // there may be fewer options now
}

void Dropdown::UpdateLabel() {
    if (label) label->SetText(options.empty() ? std::string() : options[static_cast<std::size_t>(value)]);
}

void Dropdown::OnFieldsSet() {
    // Brings a value that is out of range for the options back into it, without raising an event.
    SetValueSilently(value);
}

void Dropdown::OnDisabled() {
    Selectable::OnDisabled();
    Close();
}

void Dropdown::Open() {
    if (IsOpen() || !IsUsable() || !list || options.empty()) return;
    SceneObject* topCanvas = nullptr;
    for (SceneObject* above = GetObject(); above; above = above->GetParent()) {
        // Doesn't stop at the first canvas, so the outermost one is found and the overlay can fill
        // all of it.
        if (above->GetComponent<Canvas>()) topCanvas = above;
    }
    if (!topCanvas) return;

    constexpr bool hasRect = true;
    overlay = SceneObject::CreateDetached("Dropdown", hasRect);
    overlay->GetRectTransform()->Read("fill");
    auto* canvas = overlay->AddComponent<Canvas>();
    canvas->SetSortsItself(true);
    const Canvas& around = *Canvas::Of(GetObject());
    canvas->SetSortingLayer(around.GetSortingLayer());
    // One above the canvas around the dropdown, in the same layer, so that the list covers it.
    canvas->SetSortingOrder(around.GetSortingOrder() + 1);
    overlay->AddComponent<TouchArea>();
    overlay->AddComponent<Button>()->onClick.Add(this, &Dropdown::Close);
    constexpr bool keepWorldPlace = false;
    overlay->SetParent(topCanvas, keepWorldPlace);

    SceneObject* opened = list->Copy(overlay);
    opened->SetActive(true);
    // Has to run before Highlight, which expects a toggle for each option.
    FillList(*opened);
    Highlight(value);
    // Keys must go to the dropdown, since OnKeyInput moves the highlight.
    EventSystem::Select(GetObject());
    EventSystem::PushBackHandler(Callback<>(this, &Dropdown::Close));
}

void Dropdown::FillList(SceneObject& opened) {
    auto& view = Inside<ScrollView>(opened);
    RectTransform& rect = *opened.GetRectTransform();
    RectTransform& content = *view.content;
    // The content needs at least one child, and that child needs a Toggle and a Label.
    SceneObject& entryTemplate = *content.GetObject()->GetChildren().front();
    const float entryHeight = entryTemplate.GetRectTransform()->GetSize().y;
    const float contentHeight = entryHeight * static_cast<float>(options.size());
    // Ten options of height 80 with five visible make 400; with a frame of 32 the list wants 432.
    // The frame has to be measured before PlaceList resizes the list.
    const float visibleHeight =
        visibleEntries > 0 ? std::min(contentHeight, entryHeight * static_cast<float>(visibleEntries))
                           : contentHeight;
    // Includes the frame around the view.
    const float wantedHeight = visibleHeight + rect.GetSize().y - view.GetRectTransform()->GetSize().y;
    PlaceList(rect, wantedHeight);
    content.SetSize(1, contentHeight);

    // The template becomes the first entry. It can still be copied afterwards, because copies don't take over
    // callbacks that were added in code.
    for (int i = 0; i < static_cast<int>(options.size()); ++i) {
        SceneObject* entry = i == 0 ? &entryTemplate : entryTemplate.Copy(content.GetObject());
        // Entries are stacked downwards from the top: with a height of 80, entry 2 is at -160.
        entry->GetRectTransform()->SetAnchoredPosition({0, -entryHeight * static_cast<float>(i)});
        Inside<Label>(*entry).SetText(options[static_cast<std::size_t>(i)]);
        OnEntryCreated(i, *entry);
        auto* toggle = entry->GetComponent<Toggle>();
        // The toggle's new state is ignored, because clicking the highlighted entry turns it off
        // but still chooses it.
        toggle->onValueChanged.Add(this, [this, i](bool) { Pick(i); });
    }
}

/// Places the list below the dropdown. If it doesn't fit there and there is more room above, places it above.
void Dropdown::PlaceList(RectTransform& opened, float wantedHeight) const {
    const RectTransform& screen = *overlay->GetRectTransform();
    const Rect own = GetRectTransform()->GetRect();
    // Goes through world space, because the dropdown and the overlay can differ in position and
    // scale.
    const Rect dropdown = Rect::FromCorners(screen.ToLocal(GetRectTransform()->ToWorld(own.Min())),
                                            screen.ToLocal(GetRectTransform()->ToWorld(own.Max())));
    // One margin separates the list from the dropdown, the other from the edge of the screen. On a
    // screen from -540 to 540, a dropdown from -300 to -220 has 224 below and 744 above. A list of
    // 432 then opens upwards, one of 200 downwards.
    const float below = dropdown.y - screen.GetRect().y - 2 * margin;
    const float above = screen.GetRect().Max().y - dropdown.Max().y - 2 * margin;
    const bool opensUp = below < wantedHeight && above > below;
    opened.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    // The pivot is on the side facing the dropdown, so the list extends away from it whatever its
    // height.
    opened.SetPivot({0, opensUp ? 0.0f : 1.0f});
    const float room = opensUp ? above : below;
    // A list taller than the room is cut to it, and the remaining entries are reached by
    // scrolling.
    opened.SetSizeDelta({dropdown.width, std::min(wantedHeight, room)});
    const float edge = opensUp ? dropdown.Max().y + margin : dropdown.y - margin;
    opened.SetLocalPosition({dropdown.x, edge});
}

/// Highlights the option that Return would choose, and scrolls it into view.
void Dropdown::Highlight(int index) {
    const int last = static_cast<int>(options.size()) - 1;
    // Stops at the first and last option instead of wrapping around. Clamping needs at least one
    // option, which Open has checked; SetOptions closes the list before the number can matter
    // here.
    highlighted = std::clamp(index, 0, last);
    auto& view = Inside<ScrollView>(*overlay);
    const auto entries = view.GetComponentsInChildren<Toggle>();
    // Relies on one toggle per entry, in the order of the options. The values are set silently, as
    // onValueChanged would pick the option.
    for (int i = 0; i <= last; ++i) entries[static_cast<std::size_t>(i)]->SetValueSilently(i == highlighted);
    // The view's value is its scroll position. Scrolling a list that fits, such as one with a single entry,
    // would move it out of place.
    if (view.GetVisibleShare().y < 1)
        view.SetValueSilently({0, 1 - static_cast<float>(highlighted) / static_cast<float>(last)});
}

bool Dropdown::OnKeyInput(const InputEvent& event) {
    if (!IsOpen() || event.type != InputEvent::Type::KeyDown) return Selectable::OnKeyInput(event);
    const Vec2 arrow = DirectionOf(event.key);
    // Indexes grow downwards, so a positive y lowers the index.
    if (arrow.y != 0) Highlight(highlighted - static_cast<int>(arrow.y));
    // Repeats are ignored, so that holding the Return that opened the list doesn't choose at once.
    if (event.key == Key::Return && !event.repeated) Pick(highlighted);
    // Horizontal arrows count as handled, too, although they don't move the highlight.
    return arrow != Vec2() || event.key == Key::Return;
}

void Dropdown::Pick(int index) {
    // Closing first lets listeners of onValueChanged find the list closed. `index` is a copy, so
    // it outlives the clicked entry, which is destroyed here.
    Close();
    SetValue(index);
}

void Dropdown::Close() {
    // SetOptions and OnDisabled call this whether or not the list is open.
    if (!overlay) return;
    // Must name the same object and method as in Open for the handler to be found.
    EventSystem::RemoveBackHandler(Callback<>(this, &Dropdown::Close));
    overlay->DestroyNow();
}
