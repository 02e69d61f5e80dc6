#include "ui/widgets/choices/TabNavigator.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Input.h"
#include "engine/ui/InputField.h"
#include "engine/ui/WidgetParts.h"

#include <algorithm>
#include <functional>

REFLECT(TabNavigator, Component) {}

/// Whether the player could also tap the widget: it's usable, and nothing covers it, such as a message.
static bool IsWithinReach(const Selectable* widget) {
    const Canvas* canvas = Canvas::Of(widget->GetObject());
    if (!canvas || !widget->IsUsable()) return false;
    const Affine toScreen = canvas->GetToScreen() * canvas->GetTransform()->GetWorldMatrix().Inverse();
    const auto hits = EventSystem::HitAll(toScreen * widget->GetRectTransform()->GetWorldRect().Center());
    return !hits.empty() && (hits[0] == widget->GetObject() || hits[0]->IsBelow(widget->GetObject()));
}

/// Whether the selected object is a field with several lines, where the arrow keys move the caret.
static bool MovesCaretByLines(const SceneObject* selected) {
    const auto* field = selected ? selected->GetComponent<InputField>() : nullptr;
    return field && field->GetLineType() != InputRules::LineType::SingleLine;
}

void TabNavigator::MoveFrameTo(SceneObject& selected) {
    if (frame) frame->Destroy();
    if (selected.GetComponent<InputField>()) return;
    Image* image = WidgetParts::AddImage(selected, "SelectionFrame", "fill -12", "ui/outline");
    image->SetColor(WidgetParts::FindColor("info"));
    image->isPointerTarget = false;
    frame = image->GetObject();
}

void TabNavigator::OnFrame() {
    if (frame && frame->GetParent() != EventSystem::GetSelected()) frame->Destroy();
    const bool isTab = Input::WasPressed(Key::Tab);
    const bool isBack = Input::WasPressed(Key::Up) || (isTab && Input::IsShiftHeld());
    const bool isForward = Input::WasPressed(Key::Down) || (isTab && !isBack);
    if (!isBack && !isForward) return;

    SceneObject* selected = EventSystem::GetSelected();
    if (isTab && !selected) return;
    if (!isTab && MovesCaretByLines(selected)) return;

    auto widgets = GetComponentsInChildren<Selectable>();
    std::erase_if(widgets, std::not_fn(&IsWithinReach));
    if (widgets.empty()) return;
    if (isBack) std::ranges::reverse(widgets);
    const auto current = std::ranges::find(widgets, selected, &Selectable::GetObject);
    // If the selected object isn't among the widgets, for instance because a message covers it, start with
    // the first one.
    const auto next = current == widgets.end() ? widgets.begin() : current + 1;
    if (next == widgets.end()) return;
    SceneObject* target = (*next)->GetObject();
    EventSystem::Select(target);
    MoveFrameTo(*target);
}
