/*
 * Keeps the state of keys, touches and the pointer in variables that InputState writes and Input
 * reads. BeginFrame has to run before the events of a frame: it clears what lasts for one frame.
 * Apply then takes the events one by one. If it returns false, it has changed nothing, and the
 * event has to be offered again after the next BeginFrame, or the press or release is lost.
 */
#include "engine/ui/InputState.h"

#include <algorithm>
#include <array>
#include <vector>

namespace {

struct KeyState {
    bool wasPressed = false;
    bool isHeld = false;
    bool wasReleased = false;
    bool wasUsed = false; ///< whether the selected object handled the last press
};

// Indexed by the value of the key, which has to be below 256.
std::array<KeyState, 256> keys;
std::vector<Input::Touch> touches;
Vec2 pointer;
bool isShiftHeld = false;

KeyState& StateOf(Key key) {
    return keys[static_cast<std::size_t>(key)];
}

// The result points into the vector, so it is invalid once touches are added or removed.
Input::Touch* Find(int finger) {
    const auto found = std::find_if(touches.begin(), touches.end(),
                                    [=](const auto& touch) { return touch.finger == finger; });
    return found == touches.end() ? nullptr : &*found;
}

// Adds up all moves of a frame: from x = 10 to 14 and then to 20 gives a delta of 10.
void Move(Input::Touch& touch, Vec2 to) {
    touch.delta += to - touch.position;
    touch.position = to;
}

} // namespace

namespace Input {

std::span<const Touch> GetTouches() {
    return touches;
}
Vec2 GetPointer() {
    return pointer;
}
bool WasPressed(Key key) {
    return StateOf(key).wasPressed;
}
bool IsHeld(Key key) {
    return StateOf(key).isHeld;
}
bool WasReleased(Key key) {
    return StateOf(key).wasReleased;
}
bool WasUsed(Key key) {
    return StateOf(key).wasUsed;
}
bool IsShiftHeld() {
    return isShiftHeld;
}

} // namespace Input

namespace InputState {

using Phase = Input::Touch::Phase;

void BeginFrame() {
    for (KeyState& key : keys) {
        key.wasPressed = false;
        key.wasReleased = false;
    }
    // Ended touches have to go before the loop below, which would turn them into resting ones.
    std::erase_if(touches, [](const auto& touch) { return touch.phase == Phase::Ended; });
    for (Input::Touch& touch : touches) {
        touch.phase = Phase::Resting;
        touch.delta = {};
    }
}

bool Apply(const InputEvent& event) {
    using Type = InputEvent::Type;
    Input::Touch* touch = Find(event.finger);
    switch (event.type) {
    case Type::PointerDown:
        // A finger that was lifted in this frame has to wait for the next one before it can press again. A
        // second press without a release is ignored.
        if (touch) {
            const bool hasToWait = touch->phase == Phase::Ended;
            return !hasToWait;
        }
        touches.push_back({.finger = event.finger, .position = event.position});
        break;
    case Type::PointerUp:
        // Without a touch, as when a mouse moves with no button held, the event still updates the
        // pointer below.
        if (!touch) break;
        if (touch->phase == Phase::Began) return false; // a touch lasts for at least one frame
        Move(*touch, event.position);
        touch->phase = Phase::Ended;
        break;
    case Type::PointerMove:
        if (!touch) break;
        Move(*touch, event.position);
        // A touch that began in this frame stays Began, so that a quick move doesn't hide the
        // press.
        if (touch->phase == Phase::Resting) touch->phase = Phase::Moved;
        break;
    case Type::KeyDown:
        isShiftHeld = event.shift;
        // Replaces the whole state, so wasUsed from the previous press is cleared too. Repeats
        // leave it alone and don't look like new presses.
        if (!event.repeated) StateOf(event.key) = {.wasPressed = true, .isHeld = true};
        return true;
    case Type::KeyUp: {
        isShiftHeld = event.shift;
        KeyState& key = StateOf(event.key);
        // After Hide the key no longer counts as held, so its release isn't reported either.
        key.wasReleased = key.isHeld;
        key.isHeld = false;
        return true;
    }
    case Type::FocusLost: // their ends won't be reported
        touches.clear();
        return true;
    default:
        return true;
    }
    pointer = event.position;
    return true;
}

void Hide(Key key) {
    StateOf(key) = {};
}

void MarkUsed(Key key) {
    StateOf(key).wasUsed = true;
}

// The pointer keeps its last position.
void Reset() {
    keys = {};
    touches.clear();
    isShiftHeld = false;
}

} // namespace InputState
