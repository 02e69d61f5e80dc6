/*
 * Translates keys into clicks on buttons of the front view. Observers are filed under the view
 * they belong to. In each frame, OnFrame notes in which view a key went down, then dispatches
 * released keys before held ones. A key gets through to OnKeyListener only if that view is still
 * in front, and there the latest observer for the key must match the moment and have a pressable
 * button. A click starts a short pause in which OnFrame dispatches nothing.
 */
#include "ui/keys/GameKeyController.h"

#include "engine/core/Clock.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Input.h"
#include "ui/framework/UIManager.h"
#include "ui/keys/GameKeyObserver.h"

#include <algorithm>

REFLECT(GameKeyType) {
    VALUES(Back, Confirm, Left, Right, Up, Down, Home, Refresh);
}
REFLECT(GameKeyPosition) {
    VALUES(Down, Up);
}
REFLECT(GameKeyController, Component) {}

/// Checked in this order.
static constexpr std::pair<Key, GameKeyType> keys[] = {
    {Key::Escape, GameKeyType::Back}, {Key::Left, GameKeyType::Left},      {Key::Right, GameKeyType::Right},
    {Key::Up, GameKeyType::Up},       {Key::Down, GameKeyType::Down},      {Key::Home, GameKeyType::Home},
    {Key::F5, GameKeyType::Refresh},  {Key::Return, GameKeyType::Confirm}, {Key::Back, GameKeyType::Back}};

static BaseUIView* FindFront() {
    return UIManager::InstanceExists() ? UIManager::Instance()->GetFront() : nullptr;
}

/// Whether the player could also tap the button: it is usable, and nothing covers it, such as a menu, the
/// console or a loading indicator.
static bool IsPressable(const Button& button) {
    const SceneObject* object = button.GetObject();
    const RectTransform* rect = object->GetRectTransform();
    const Canvas* canvas = Canvas::Of(object);
    if (!button.IsUsable() || !rect || !canvas) return false;
    // Tests the centre of the button only. A hit on a child, such as its label, counts as a hit on
    // the button.
    const SceneObject* hit = EventSystem::Hit(canvas->GetWorldToScreen() * rect->GetWorldRect().Center());
    return hit && (hit == object || hit->IsBelow(object));
}

void GameKeyController::Register(GameKeyObserver& observer) {
    const BaseUIView* view = observer.GetComponentInParents<BaseUIView>();
    // A button outside any view is filed under the view in front at this moment, which is why the
    // time of registration matters. If there is none either, the observer isn't registered.
    if (!view) view = FindFront();
    if (view) observers[view].emplace_back(&observer);
}

void GameKeyController::Deregister(GameKeyObserver& observer) {
    // Searches all views, because the front view may have changed since Register chose it. An
    // observer that was never registered is simply not found.
    for (auto& [view, all] : observers) std::erase(all, &observer);
    std::erase_if(observers, [](const auto& entry) { return entry.second.empty(); });
}

GameKeyObserver* GameKeyController::FindObserver(const BaseUIView& view, GameKeyType type) const {
    const auto known = observers.find(&view);
    if (known == observers.end()) return nullptr;
    GameKeyObserver* latest = nullptr;
    for (const Ref<GameKeyObserver>& observer : known->second) {
        // There is no early exit, so a later match replaces an earlier one and the last registered
        // observer wins. References that are empty are skipped.
        if (observer && observer->key == type) latest = observer;
    }
    return latest;
}

bool GameKeyController::HasObserver(const BaseUIView& view, GameKeyType type) const {
    return FindObserver(view, type);
}

void GameKeyController::OnFrame() {
    for (const auto& [key, type] : keys) {
        // This happens before the pause is checked, so a key that goes down during the pause still
        // has its view and can act afterwards.
        if (Input::WasPressed(key)) pressedIn[key] = FindFront();
    }
    if (secondsToIgnore > 0) {
        // Unscaled time lets the pause run out even when the game's time is slowed or stopped.
        secondsToIgnore -= Clock::UnscaledDelta();
        return;
    }
    Dispatch(GameKeyPosition::Up);   // keys that were released
    Dispatch(GameKeyPosition::Down); // keys that are held
}

/// Whether the view that is in front now was already in front when the key was pressed.
bool GameKeyController::WasPressedInFront(Key key) const {
    const auto pressed = pressedIn.find(key);
    // The check for null matters when no view was in front at the press: without it, two null
    // pointers would count as the same view.
    return pressed != pressedIn.end() && pressed->second && pressed->second == FindFront();
}

void GameKeyController::Dispatch(GameKeyPosition position) {
    // The front view is looked up anew for each key. If a click brings another view to the front,
    // keys pressed earlier no longer count for the rest of the loop.
    const auto counts = [=, this](Key key) {
        const bool isInPosition =
            position == GameKeyPosition::Up ? Input::WasReleased(key) : Input::IsHeld(key);
        return isInPosition && !Input::WasUsed(key) && WasPressedInFront(key);
    };
    // Determined before the loop, since F5 precedes Return in the table and its click may change
    // the front view, after which F5 would no longer count. Return is dropped even if no observer
    // wants F5.
    const bool isRefreshing = counts(Key::F5);
    for (const auto& [key, type] : keys) {
        const bool isOverridden = key == Key::Return && isRefreshing; // of these two, only F5 counts
        if (counts(key) && !isOverridden) OnKeyListener(type, position);
    }
}

void GameKeyController::OnKeyListener(GameKeyType type, GameKeyPosition position) {
    const BaseUIView* view = FindFront();
    const GameKeyObserver* observer = view ? FindObserver(*view, type) : nullptr;
    // Only the latest observer is considered. If it waits for the other moment, an earlier one for
    // the same key doesn't step in.
    if (!observer || observer->moment != position) return;
    const Ref<Button> button = observer->button;
    if (!button || !IsPressable(*button)) return;
    if (button->IgnoresHastyInput() && EventSystem::IsKeyHasty()) return;
    // For an observer that acts on Down, this also spaces out the clicks of a held key, to one in
    // about 0.3 seconds instead of one per frame.
    secondsToIgnore = 0.3;
    button->Click();
}
