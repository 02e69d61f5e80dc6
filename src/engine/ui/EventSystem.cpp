#include "engine/ui/EventSystem.h"

#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/stage/Collider.h"
#include "engine/stage/DrawList.h"
#include "engine/stage/Stage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/InputState.h"

#include <algorithm>
#include <deque>
#include <map>

Vec2 PointerEvent::GetPlaceIn(const Component& component) const {
    const Canvas* canvas = Canvas::Of(component.GetObject());
    return component.GetTransform()->ToLocal(canvas ? canvas->ScreenToWorld(position) : position);
}

namespace EventSystem {

namespace {

/// A finger that has moved this share of the screen's height drags.
constexpr float dragDistance = 0.012f;
/// Seconds between two clicks that count as a double one.
constexpr double clickPause = 0.3;

struct Pointer {
    PointerEvent event;
    /// What it has entered, innermost first.
    std::vector<Ref<SceneObject>> over;
    bool isDown = false;
    /// Whether the press has left its place, so that it was decided who takes the drag.
    bool hasLeft = false;
    /// Who gets the click if it ends here.
    Ref<SceneObject> clicked;
    Ref<SceneObject> lastClicked;
    double lastClick = 0;
};

/// Never erased from: a handler may do anything to the others.
std::map<int, Pointer> pointers;
std::deque<InputEvent> waiting;
std::vector<Callback<>> backAskers;
Ref<SceneObject> selected;
bool isEnabled = true;
/// Of a pause that begins with the next frame, however long this one takes.
double pauseLength = 0;
double pauseEnd = 0;

/// Visits what a canvas shows at a place of the screen, the topmost first, until the visitor returns true.
template <class F>
bool VisitGraphics(Drawable& drawable, Vec2 pixel, F& visitor) {
    auto* canvas = dynamic_cast<Canvas*>(&drawable);
    if (!canvas || !canvas->IsRoot()) return false;
    const Vec2 world = canvas->ScreenToWorld(pixel);
    const auto& graphics = canvas->GetGraphics();
    return std::any_of(graphics.rbegin(), graphics.rend(), [&](const Graphic* graphic) {
        return graphic->isPointerTarget && graphic->IsHit(world) &&
               CanvasGroup::AllowsPointer(graphic->GetObject()) && visitor(graphic->GetObject());
    });
}

/// The same for all that is seen there.
template <class F>
void VisitHits(Vec2 pixel, F visitor) {
    const auto& drawables = DrawList::Get();
    for (auto one = drawables.rbegin(); one != drawables.rend(); ++one) {
        if ((*one)->IsOverlay() && VisitGraphics(**one, pixel, visitor)) return;
    }
    // In the world, canvases lie before and behind other things.
    const auto colliders = Collider::HitAll(pixel);
    const auto visitColliders = [&](const Drawable* picture) {
        return std::any_of(colliders.begin(), colliders.end(), [&](const Collider* collider) {
            return collider->GetPicture() == picture && visitor(collider->GetObject());
        });
    };
    for (auto one = drawables.rbegin(); one != drawables.rend(); ++one) {
        if ((*one)->IsOverlay()) continue;
        if (VisitGraphics(**one, pixel, visitor) || visitColliders(*one)) return;
    }
    visitColliders(nullptr);
}

SceneObject* Hit(Vec2 pixel) {
    SceneObject* found = nullptr;
    if (isEnabled) VisitHits(pixel, [&](SceneObject* object) { return found = object; });
    return found;
}

/// The nearest object, from this one up, with a handler that agrees.
template <class Handler, class F>
SceneObject* FindTaker(SceneObject* object, F&& agrees) {
    for (; object; object = object->GetParent()) {
        for (Component* component : object->GetComponents()) {
            const auto* handler = component->As<Handler>();
            if (handler && component->IsActiveAndEnabled() && agrees(*handler)) return object;
        }
    }
    return nullptr;
}

template <class Handler>
SceneObject* FindTaker(SceneObject* object) {
    return FindTaker<Handler>(object, [](const Handler&) { return true; });
}

/// Calls an operation of all handlers on the object itself.
template <class Handler>
void Tell(SceneObject* object, void (Handler::*call)(const PointerEvent&), const PointerEvent& event) {
    if (object) CallHandlers<Handler>(*object, [&](Handler& handler) { (handler.*call)(event); });
}

void Enter(Pointer& pointer, SceneObject* hit) {
    pointer.event.hit = hit;
    if (pointer.over.empty() ? !hit : pointer.over.front() == hit && hit) return;
    std::vector<Ref<SceneObject>> entered;
    for (SceneObject* object = hit; object; object = object->GetParent()) entered.emplace_back(object);
    const auto left = std::exchange(pointer.over, entered);
    const auto contains = [](const std::vector<Ref<SceneObject>>& list, const SceneObject* object) {
        return std::any_of(list.begin(), list.end(), [=](const auto& one) { return one.Get() == object; });
    };
    for (const Ref<SceneObject>& object : left) {
        if (object && !contains(entered, object)) Tell(object, &IPointerExit::OnPointerExit, pointer.event);
    }
    for (const Ref<SceneObject>& object : entered) {
        if (object && !contains(left, object)) Tell(object, &IPointerEnter::OnPointerEnter, pointer.event);
    }
}

/// Takes the press back from who has it, so that it becomes no click.
void EndPress(Pointer& pointer) {
    const PointerEvent event = pointer.event;
    pointer.clicked = nullptr;
    pointer.event.pressed = nullptr;
    Tell(event.pressed, &IPointerUp::OnPointerUp, event);
}

void EndDrag(Pointer& pointer) {
    const PointerEvent event = pointer.event;
    pointer.event.isDragging = false;
    pointer.event.dragged = nullptr;
    if (event.isDragging) Tell(event.dragged, &IDrag::OnEndDrag, event);
}

void BeginDrag(Pointer& pointer) {
    PointerEvent& event = pointer.event;
    pointer.hasLeft = true;
    SceneObject* taker =
        FindTaker<IDrag>(event.dragged, [&](const IDrag& handler) { return handler.WantsDrag(event); });
    event.dragged = taker ? taker : event.dragged.Get();
    if (!event.dragged) return;
    event.isDragging = true;
    pointer.clicked = nullptr;
    if (event.dragged != event.pressed) EndPress(pointer);
    Tell(event.dragged, &IDrag::OnBeginDrag, event);
}

void Move(Pointer& pointer, Vec2 position) {
    PointerEvent& event = pointer.event;
    event.delta = position - event.position;
    event.position = position;
    // A finger whose press was dropped isn't there.
    if (pointer.isDown || event.pointer == 0) Enter(pointer, Hit(position));
    if (!pointer.isDown || event.delta == Vec2()) return;
    const float way = (position - event.pressPosition).Length();
    if (!pointer.hasLeft && way > dragDistance * Stage::GetSize().y) BeginDrag(pointer);
    if (event.isDragging) Tell(event.dragged, &IDrag::OnDrag, event);
}

void Press(Pointer& pointer, Vec2 position) {
    PointerEvent& event = pointer.event;
    event.position = event.pressPosition = position;
    event.delta = {};
    Enter(pointer, Hit(position));
    pointer.isDown = true;
    pointer.hasLeft = false;
    Select(FindTaker<ISelect>(event.hit));

    pointer.clicked = FindTaker<IPointerClick>(event.hit);
    const bool isRepeated = pointer.clicked && pointer.clicked == pointer.lastClicked &&
                            Clock::UnscaledTime() - pointer.lastClick < clickPause;
    event.clickCount = isRepeated ? event.clickCount + 1 : 1;
    event.dragged = FindTaker<IDrag>(event.hit);
    event.pressed = FindTaker<IPointerDown>(event.hit);
    if (!event.pressed) event.pressed = pointer.clicked;
    Tell(event.pressed, &IPointerDown::OnPointerDown, event);
    for (const Ref<SceneObject>& object : std::vector(pointer.over))
        Tell(object, &IPotentialDrag::OnPotentialDrag, event);
}

void Release(Pointer& pointer) {
    if (!std::exchange(pointer.isDown, false)) return;
    const Ref<SceneObject> clicked = pointer.clicked;
    EndPress(pointer);
    if (clicked && clicked == FindTaker<IPointerClick>(pointer.event.hit)) {
        pointer.lastClicked = clicked;
        pointer.lastClick = Clock::UnscaledTime();
        onClick(*clicked);
        Tell(clicked, &IPointerClick::OnPointerClick, pointer.event);
    }
    EndDrag(pointer);
    // A mouse stays where it is, a finger is gone.
    if (pointer.event.pointer != 0) Enter(pointer, nullptr);
}

void LetGo() {
    for (auto& [finger, pointer] : pointers) {
        pointer.isDown = false;
        EndPress(pointer);
        EndDrag(pointer);
        Enter(pointer, nullptr);
    }
}

void TurnWheel(Pointer& pointer, Vec2 wheel) {
    pointer.event.wheel = wheel;
    SceneObject* taker = FindTaker<IScroll>(
        pointer.event.hit, [&](const IScroll& handler) { return handler.WantsScroll(pointer.event); });
    Tell(taker, &IScroll::OnScroll, pointer.event);
    pointer.event.wheel = {};
}

/// Whether somebody used it.
bool TellOfBack() {
    std::erase_if(backAskers, [](const Callback<>& asker) { return !asker; });
    bool isUsed = !backAskers.empty();
    if (isUsed) {
        const Callback<> last = backAskers.back();
        last();
    } else {
        onBack(isUsed);
    }
    return isUsed;
}

void HandleKey(const InputEvent& event) {
    bool isUsed = false;
    if (SceneObject* object = GetSelected()) {
        CallHandlers<IKeyInput>(*object,
                                [&](IKeyInput& handler) { isUsed = handler.OnKeyInput(event) || isUsed; });
    }
    if (event.type != InputEvent::Type::KeyDown || event.repeated) return;
    if (event.key == Key::Escape || event.key == Key::Back) {
        if (isUsed || TellOfBack()) InputState::Hide(event.key);
    } else if (event.key == Key::Return && !isUsed && GetSelected()) {
        CallHandlers<ISubmit>(*GetSelected(), [](ISubmit& handler) { handler.OnSubmit(); });
    }
}

void Handle(const InputEvent& event) {
    using Type = InputEvent::Type;
    switch (event.type) {
    case Type::PointerDown:
    case Type::PointerMove:
    case Type::PointerUp:
    case Type::Wheel: {
        Pointer& pointer = pointers[event.finger];
        pointer.event.pointer = event.finger;
        if (event.type == Type::PointerDown) return Press(pointer, event.position);
        Move(pointer, event.position);
        if (event.type == Type::PointerUp) Release(pointer);
        if (event.type == Type::Wheel) TurnWheel(pointer, event.wheel);
        break;
    }
    case Type::KeyDown:
    case Type::KeyUp:
    case Type::Text:
    case Type::Composition:
        if (isEnabled) HandleKey(event);
        break;
    case Type::FocusLost:
        LetGo();
        break;
    default:
        break;
    }
}

bool IsDropped(const InputEvent& event) {
    using enum InputEvent::Type;
    const bool begins =
        event.type == PointerDown || event.type == KeyDown || event.type == Text || event.type == Composition;
    return begins && IsPaused();
}

void Update() {
    if (pauseLength > 0) pauseEnd = Clock::UnscaledTime() + std::exchange(pauseLength, 0.0);
    const auto input = Stage::GetInput();
    waiting.insert(waiting.end(), input.begin(), input.end());
    InputState::BeginFrame();
    while (!waiting.empty()) {
        const bool isDropped = IsDropped(waiting.front());
        if (!isDropped && !InputState::Take(waiting.front())) break;
        const InputEvent event = std::move(waiting.front());
        waiting.pop_front();
        if (!isDropped) Handle(event);
    }
    // Also under a pointer that rests things come and go.
    for (auto& [finger, pointer] : pointers) {
        if (finger == 0 || pointer.isDown) Enter(pointer, Hit(pointer.event.position));
    }
}

void Reset() {
    pointers.clear();
    waiting.clear();
    backAskers.clear();
    isEnabled = true;
    pauseLength = pauseEnd = 0;
    InputState::Reset();
}

[[maybe_unused]] const bool isPartOfFrame =
    (Stage::onInput.Add(&Update), Frame::onQuitting.Add(&Reset), true);

} // namespace

SceneObject* GetSelected() {
    if (selected && !selected->IsActiveInTree()) selected = nullptr;
    return selected;
}

void Select(SceneObject* object) {
    SceneObject* before = GetSelected();
    if (before == object) return;
    selected = object;
    if (before) CallHandlers<ISelect>(*before, [](ISelect& handler) { handler.OnDeselect(); });
    // Whoever was left may have selected something else.
    if (object && selected == object)
        CallHandlers<ISelect>(*object, [](ISelect& handler) { handler.OnSelect(); });
}

std::vector<SceneObject*> HitAll(Vec2 pixel) {
    std::vector<SceneObject*> found;
    VisitHits(pixel, [&](SceneObject* object) {
        found.push_back(object);
        return false;
    });
    return found;
}

void DropClicks(const SceneObject& object) {
    for (auto& [finger, pointer] : pointers) {
        if (pointer.clicked == &object) pointer.clicked = nullptr;
    }
}

void AskForBack(Callback<> action) {
    ForgetBack(action);
    backAskers.push_back(std::move(action));
}

void ForgetBack(const Callback<>& action) {
    std::erase(backAskers, action);
}

void Pause(double seconds) {
    pauseLength = seconds;
}
bool IsPaused() {
    return pauseLength > 0 || Clock::UnscaledTime() < pauseEnd;
}

void SetEnabled(bool enabled) {
    if (std::exchange(isEnabled, enabled) && !enabled) LetGo();
}
bool IsEnabled() {
    return isEnabled;
}

} // namespace EventSystem
