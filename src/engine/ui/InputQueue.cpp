#include "engine/ui/InputQueue.h"

#include "engine/core/Clock.h"
#include "engine/stage/Stage.h"
#include "engine/ui/InputState.h"

#include <utility>

static constexpr double rest = 0.6; // seconds; who taps twice in one doesn't read

void InputQueue::Span::BeginFrame() {
    if (length > 0) end = Clock::UnscaledTime() + std::exchange(length, 0.0);
}

bool InputQueue::Span::IsOver() const {
    return length <= 0 && Clock::UnscaledTime() >= end;
}

void InputQueue::BeginFrame() {
    pause.BeginFrame();
    reading.BeginFrame();
    keyCooldown.BeginFrame();
    const auto input = Stage::GetInput();
    waiting.insert(waiting.end(), input.begin(), input.end());
    InputState::BeginFrame();
}

std::optional<InputEvent> InputQueue::Take() {
    while (!waiting.empty() && IsDropped(waiting.front())) waiting.pop_front();
    isTaking = !waiting.empty() && InputState::Take(waiting.front());
    if (!isTaking) return {};
    InputEvent next = std::move(waiting.front());
    waiting.pop_front();
    return next;
}

void InputQueue::AskForRest() {
    constexpr double firstMoments = 0.3;
    needsRest = true;
    if (!isTaking) reading.length = firstMoments; // it has come by itself
    keysNeedRest = true;
    keyCooldown.length = rest;
    lastKey = Key::None;
}

bool InputQueue::IsPaused() const {
    return !pause.IsOver() || (needsRest && (Clock::UnscaledTime() < restEnd || !reading.IsOver()));
}

/// The player meant it for what was there before. What began earlier may still end.
bool InputQueue::IsDropped(const InputEvent& event) {
    using enum InputEvent::Type;
    if (event.type == PointerDown) Note(event.position);
    if (event.type == KeyDown && !event.repeated) Note(event.key);
    const bool begins =
        event.type == PointerDown || event.type == KeyDown || event.type == Text || event.type == Composition;
    return begins && !pause.IsOver();
}

void InputQueue::Note(Vec2 press) {
    constexpr float samePlace = 0.05f; // of the screen's height
    const bool goesOn =
        Clock::UnscaledTime() < restEnd && (press - lastPress).Length() < samePlace * Stage::GetSize().y;
    // One that was meant for what was there before is no rest either.
    needsRest = needsRest && (goesOn || !pause.IsOver() || !reading.IsOver());
    lastPress = press;
    restEnd = Clock::UnscaledTime() + rest;
}

/// A key needs no aim, so the new thing has to be there for the whole rest before one can be about it.
void InputQueue::Note(Key press) {
    const bool goesOn = !keyCooldown.IsOver() && (lastKey == Key::None || press == lastKey);
    keysNeedRest = keysNeedRest && goesOn;
    keyCooldown.length = rest;
    lastKey = press;
}
