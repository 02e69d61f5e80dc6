#include "ui/widgets/triggers/DraggableUI.h"

#include "app/util/LayoutUtil.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/data/Json.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/PressEffect.h"
#include "engine/ui/Selectable.h"

REFLECT(DraggableUI, Component) {
    FIELDS(saveKey);
}

static Json ToJson(Vec2 point) {
    return {{"x", point.x}, {"y", point.y}};
}

/// False when there is no sound point.
static bool Read(const Json& json, Vec2& point) {
    if (!json["x"].IsNumber() || !json["y"].IsNumber()) return false;
    point = {static_cast<float>(json["x"].Number()), static_cast<float>(json["y"].Number())};
    return std::isfinite(point.x) && std::isfinite(point.y);
}

void DraggableUI::OnCreated() {
    _rt = GetRectTransform();
    _selectable = GetComponent<Selectable>();
    place = {_rt->GetPivot(), _rt->GetAnchorMin(), _rt->GetAnchorMax(), _rt->GetAnchoredPosition()};
    LoadPosition();
}

void DraggableUI::LoadPosition() {
    const std::string stored = saveKey.empty() ? "" : Preferences::GetText(saveKey);
    if (stored.empty()) return;
    const Json json = Json::Parse(stored);
    PositionData read;
    const bool isWhole = Read(json["pivot"], read.pivot) && Read(json["anchorMin"], read.anchorMin) &&
                         Read(json["anchorMax"], read.anchorMax) &&
                         Read(json["anchorPosition"], read.anchorPosition);
    if (!isWhole) return;
    place = read;
    Restore();
}

void DraggableUI::SavePosition() const {
    if (saveKey.empty()) return;
    const Json json{{"pivot", ToJson(place.pivot)},
                    {"anchorMin", ToJson(place.anchorMin)},
                    {"anchorMax", ToJson(place.anchorMax)},
                    {"anchorPosition", ToJson(place.anchorPosition)}};
    Preferences::SetText(saveKey, json.ToText());
    Preferences::Save();
}

void DraggableUI::Restore() {
    _rt->SetPivot(place.pivot);
    _rt->SetAnchors(place.anchorMin, place.anchorMax);
    _rt->SetAnchoredPosition(place.anchorPosition);
    parentSize = _rt->GetParentRect().Size();
    if (parentSize.x <= 0 || parentSize.y <= 0) return;

    const Rect room = _rt->GetParentRect();
    const Rect own = _rt->GetRect();
    const Vec2 corner = _rt->GetLocalPosition() + own.Min();
    const auto shift = [](float from, float length, float least, float most) {
        return std::max(least, std::min(from, most - length)) - from;
    };
    _rt->SetAnchoredPosition(place.anchorPosition + Vec2{shift(corner.x, own.width, room.x, room.Max().x),
                                                         shift(corner.y, own.height, room.y, room.Max().y)});
}

void DraggableUI::OnLateFrame() {
    if (isDragged || _rt->GetParentRect().Size() == parentSize) return;
    gliding.Stop();
    Restore();
}

void DraggableUI::SetClickable(bool value) {
    // It moves the pivot, and would put it back while the panel glides to its edge.
    if (auto* effect = GetComponent<PressEffect>()) effect->SetEnabled(value);
    if (!_selectable) return;
    if (!value) showedState = std::exchange(_selectable->showsState, false);
    if (value) _selectable->showsState = showedState;
    _selectable->SetInteractable(value);
}

void DraggableUI::OnBeginDrag(const PointerEvent& event) {
    isDragged = true;
    gliding.Stop();
    SetClickable(false);
    const Vec2 middle = _rt->GetWorldRect().Center();
    _rt->SetPivot({0.5f, 0.5f});
    _rt->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    OnDrag(event);
    gliding = Tween::Value(this, middle - pointer, Vec2(), 0.1f, [this](Vec2 left) {
                  grip = left;
                  Follow();
              }).Unscaled();
    grip = middle - pointer;
    Follow();
}

void DraggableUI::OnDrag(const PointerEvent& event) {
    const Canvas* canvas = Canvas::Of(GetObject());
    pointer = canvas ? canvas->ScreenToWorld(event.position) : event.position;
    Follow();
}

void DraggableUI::Follow() {
    _rt->SetPosition(pointer + grip);
}

void DraggableUI::OnEndDrag(const PointerEvent&) {
    isDragged = false;
    gliding.Stop();
    grip = {};
    SetClickable(true);
    SnapToEdge();
    SavePosition();
}

void DraggableUI::SnapToEdge() {
    const Vec2 edge = {0.5f, _rt->GetAnchoredPosition().y > 0 ? 1.0f : 0.0f};
    LayoutUtil::SetPivotKeepPosition(*_rt, edge);
    LayoutUtil::SetAnchorsKeepRect(*_rt, edge, edge);
    place = {edge, edge, edge, {_rt->GetAnchoredPosition().x, 0}};
    gliding = Tween::MoveAnchoredTo(_rt, place.anchorPosition, 0.2f).Unscaled();
}

void DraggableUI::OnDisabled() {
    const bool isOnItsWay = isDragged || gliding.IsRunning();
    if (std::exchange(isDragged, false)) SetClickable(true);
    gliding.Stop();
    grip = {};
    if (isOnItsWay) Restore();
}
