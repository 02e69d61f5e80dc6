/*
 * Moves an object with the pointer and docks it at the top or bottom edge when released.
 * dockPosition is the resting place: it starts as the layout's placement, may be replaced by the
 * stored one, and changes again at the end of a drag. The same tween member serves the glide under
 * the pointer and the glide to the edge, so it is stopped before either state changes. When the
 * parent's size changes, the object is placed anew from dockPosition.
 */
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

/// Returns false if the JSON contains no valid point.
static bool Read(const Json& json, Vec2& point) {
    if (!json["x"].IsNumber() || !json["y"].IsNumber()) return false;
    point = {static_cast<float>(json["x"].Number()), static_cast<float>(json["y"].Number())};
    // Infinite or NaN coordinates would put the object nowhere, so they count as invalid.
    return std::isfinite(point.x) && std::isfinite(point.y);
}

void DraggableUI::OnCreated() {
    _rt = GetRectTransform();
    _selectable = GetComponent<Selectable>();
    dockPosition = {.pivot = _rt->GetPivot(),
                    .anchorMin = _rt->GetAnchorMin(),
                    .anchorMax = _rt->GetAnchorMax(),
                    .anchorPosition = _rt->GetAnchoredPosition()};
    LoadPosition();
}

void DraggableUI::LoadPosition() {
    const std::string stored = saveKey.empty() ? "" : Preferences::GetText(saveKey);
    if (stored.empty()) return;
    const Json json = Json::Parse(stored);
    // Read into a local value first, so that incomplete data leaves the layout's placement
    // untouched.
    PositionData loaded;
    const bool isComplete = Read(json["pivot"], loaded.pivot) && Read(json["anchorMin"], loaded.anchorMin) &&
                            Read(json["anchorMax"], loaded.anchorMax) &&
                            Read(json["anchorPosition"], loaded.anchorPosition);
    if (!isComplete) return;
    dockPosition = loaded;
    MoveToDock();
}

void DraggableUI::SavePosition() const {
    if (saveKey.empty()) return;
    const Json json{{"pivot", ToJson(dockPosition.pivot)},
                    {"anchorMin", ToJson(dockPosition.anchorMin)},
                    {"anchorMax", ToJson(dockPosition.anchorMax)},
                    {"anchorPosition", ToJson(dockPosition.anchorPosition)}};
    Preferences::SetText(saveKey, json.ToText());
    Preferences::Save();
}

/// How far a side has to move to be between `min` and `max`. If it's too long for that, it starts at `min`.
static float FindShift(float start, float length, float min, float max) {
    // Between 0 and 1000, a side of 100 that starts at 950 gets 900 - 950 = -50. With a length of
    // 1200, max - length is -200, and `min` wins.
    return std::max(min, std::min(start, max - length)) - start;
}

void DraggableUI::MoveToDock() {
    _rt->SetPivot(dockPosition.pivot);
    _rt->SetAnchors(dockPosition.anchorMin, dockPosition.anchorMax);
    _rt->SetAnchoredPosition(dockPosition.anchorPosition);
    // Remembered even if it is empty. OnLateFrame then notices when the parent gets a real size
    // and calls this again.
    parentSize = _rt->GetParentRect().Size();
    if (parentSize.x <= 0 || parentSize.y <= 0) return;

    const Rect parent = _rt->GetParentRect();
    const Rect own = _rt->GetRect();
    // The local position is that of the pivot. Adding the rectangle's minimum gives the corner in
    // the parent's coordinates.
    const Vec2 corner = _rt->GetLocalPosition() + own.Min();
    const Vec2 shift = {FindShift(corner.x, own.width, parent.x, parent.Max().x),
                        FindShift(corner.y, own.height, parent.y, parent.Max().y)};
    // The shift isn't stored in dockPosition, so the object returns to its place once the parent
    // is large enough again.
    _rt->SetAnchoredPosition(dockPosition.anchorPosition + shift);
}

void DraggableUI::OnLateFrame() {
    if (isDragged || _rt->GetParentRect().Size() == parentSize) return;
    gliding.Stop();
    MoveToDock();
}

// Calls have to alternate, starting with false: a second false in a row would overwrite
// showedState with false, and the button would no longer show its state.
void DraggableUI::SetClickable(bool value) {
    // The effect has moved the pivot, and would only restore it while the object glides to the edge.
    if (auto* effect = GetComponent<PressEffect>()) effect->SetEnabled(value);
    if (!_selectable) return;
    if (value) {
        _selectable->showsState = showedState;
    } else {
        showedState = _selectable->showsState;
        _selectable->showsState = false;
    }
    _selectable->SetInteractable(value);
}

void DraggableUI::OnBeginDrag(const PointerEvent& event) {
    isDragged = true;
    gliding.Stop();
    SetClickable(false);
    // Taken before the pivot and anchors change, since these changes can move the object.
    const Vec2 middle = _rt->GetWorldRect().Center();
    _rt->SetPivot({0.5f, 0.5f});
    _rt->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    OnDrag(event); // sets pointerPosition
    // Wherever the object was touched, its centre glides under the pointer.
    const auto setGrip = [this](Vec2 value) {
        gripOffset = value;
        FollowPointer();
    };
    // If the centre is 30 to the right of the pointer, the grip starts at 30 and shrinks to 0, so
    // the object doesn't jump.
    const Vec2 distance = middle - pointerPosition;
    gliding = Tween::Value(this, distance, Vec2(), 0.1f, setGrip).Unscaled();
    setGrip(distance); // until the tween's first step
}

void DraggableUI::OnDrag(const PointerEvent& event) {
    const Canvas* canvas = Canvas::Of(GetObject());
    pointerPosition = canvas ? canvas->ScreenToWorld(event.position) : event.position;
    FollowPointer();
}

void DraggableUI::FollowPointer() {
    _rt->SetPosition(pointerPosition + gripOffset);
}

void DraggableUI::OnEndDrag(const PointerEvent&) {
    isDragged = false;
    gliding.Stop();
    gripOffset = {};
    SetClickable(true);
    SnapToEdge();
    SavePosition();
}

void DraggableUI::SnapToEdge() {
    // OnBeginDrag has put the anchors in the parent's middle, so a positive y means the upper half
    // and leads to the top edge.
    const Vec2 edge = {0.5f, _rt->GetAnchoredPosition().y > 0 ? 1.0f : 0.0f};
    LayoutUtil::SetPivotKeepPosition(*_rt, edge);
    LayoutUtil::SetAnchorsKeepRect(*_rt, edge, edge);
    // Set to the end of the glide before it begins, so SavePosition stores the final place, and
    // OnDisabled can jump there.
    dockPosition = {.pivot = edge,
                    .anchorMin = edge,
                    .anchorMax = edge,
                    .anchorPosition = {_rt->GetAnchoredPosition().x, 0}};
    gliding = Tween::MoveAnchoredTo(_rt, dockPosition.anchorPosition, 0.2f).Unscaled();
}

void DraggableUI::OnDisabled() {
    const bool wasDragged = std::exchange(isDragged, false);
    // Determined before the tween is stopped. An interrupted drag goes back to the previous dock,
    // an interrupted glide straight to its target.
    const bool isMoving = wasDragged || gliding.IsRunning();
    if (wasDragged) SetClickable(true);
    gliding.Stop();
    gripOffset = {};
    if (isMoving) MoveToDock();
}
