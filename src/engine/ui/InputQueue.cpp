#include "engine/ui/InputQueue.h"

#include "engine/core/Clock.h"
#include "engine/stage/Stage.h"
#include "engine/ui/InputState.h"

static constexpr double restSeconds = 0.6; // presses in quicker succession are hasty

void InputQueue::FrameTimer::BeginFrame() {
    if (length <= 0) return;
    end = Clock::UnscaledTime() + length;
    length = 0;
}

bool InputQueue::FrameTimer::IsOver() const {
    return length <= 0 && Clock::UnscaledTime() >= end;
}

void InputQueue::BeginFrame() {
    pause.BeginFrame();
    readingTime.BeginFrame();
    keyCooldown.BeginFrame();
    const auto input = Stage::GetInput();
    waiting.insert(waiting.end(), input.begin(), input.end());
    InputState::BeginFrame();
}

std::optional<InputEvent> InputQueue::Take() {
    while (!waiting.empty()) {
        // Dropped presses count, too. Noting a press again does no harm if it has to wait for the next frame.
        NotePress(waiting.front());
        if (!IsDropped(waiting.front())) break;
        waiting.pop_front();
    }
    isHandlingInput = false;
    if (waiting.empty()) return {};
    const bool isApplied = InputState::Apply(waiting.front());
    if (!isApplied) return {}; // the event waits for the next frame
    isHandlingInput = true;
    InputEvent next = std::move(waiting.front());
    waiting.pop_front();
    return next;
}

void InputQueue::BlockHastyInput() {
    constexpr double firstMoments = 0.3;
    blocksHastyPresses = true;
    if (!isHandlingInput) readingTime.Start(firstMoments); // no press has caused the new information
    blocksHastyKeys = true;
    keyCooldown.Start(restSeconds);
    lastKey = Key::None; // any key is hasty, whichever was pressed before
}

bool InputQueue::IsPaused() const {
    return !pause.IsOver() ||
           (blocksHastyPresses && (Clock::UnscaledTime() < tappingUntil || !readingTime.IsOver()));
}

void InputQueue::NotePress(const InputEvent& event) {
    if (event.type == InputEvent::Type::PointerDown) NotePress(event.position);
    if (event.type == InputEvent::Type::KeyDown && !event.repeated) NotePress(event.key);
}

/// A press is hasty if it comes too soon after something new has appeared, or if it continues a series of
/// quick presses at the same place. The first press that isn't hasty ends the blocking.
void InputQueue::NotePress(Vec2 position) {
    constexpr float samePlace = 0.05f; // of the screen's height
    const bool isSamePlace = (position - lastPress).Length() < samePlace * Stage::GetSize().y;
    const bool continuesTapping = isSamePlace && Clock::UnscaledTime() < tappingUntil;
    const bool isTooEarly = !pause.IsOver() || !readingTime.IsOver();
    const bool isHasty = continuesTapping || isTooEarly;
    if (!isHasty) blocksHastyPresses = false;
    lastPress = position;
    tappingUntil = Clock::UnscaledTime() + restSeconds;
}

/// Unlike clicks, keys aren't aimed at a place. After something new has appeared, any key is therefore hasty
/// until `restSeconds` have passed.
void InputQueue::NotePress(Key key) {
    const bool goesOn = !keyCooldown.IsOver() && (lastKey == Key::None || key == lastKey);
    blocksHastyKeys = blocksHastyKeys && goesOn;
    keyCooldown.Start(restSeconds);
    lastKey = key;
}

/// New presses, keys and text are dropped during a pause, because the player meant them for what was there
/// before. Presses that began earlier can still end.
bool InputQueue::IsDropped(const InputEvent& event) const {
    using enum InputEvent::Type;
    const bool begins =
        event.type == PointerDown || event.type == KeyDown || event.type == Text || event.type == Composition;
    return begins && !pause.IsOver();
}
