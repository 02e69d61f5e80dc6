#include "engine/ui/InputQueue.h"

#include "engine/core/Clock.h"
#include "engine/stage/Stage.h"
#include "engine/ui/InputState.h"

#include <utility>

void InputQueue::BeginFrame() {
    if (pauseLength > 0) pauseEnd = Clock::UnscaledTime() + std::exchange(pauseLength, 0.0);
    const auto input = Stage::GetInput();
    waiting.insert(waiting.end(), input.begin(), input.end());
    InputState::BeginFrame();
}

std::optional<InputEvent> InputQueue::Take() {
    while (!waiting.empty() && IsDropped(waiting.front())) waiting.pop_front();
    if (waiting.empty() || !InputState::Take(waiting.front())) return {};
    InputEvent next = std::move(waiting.front());
    waiting.pop_front();
    return next;
}

bool InputQueue::IsInPause() const {
    return pauseLength > 0 || Clock::UnscaledTime() < pauseEnd;
}

bool InputQueue::IsPaused() const {
    return IsInPause() || (needsRest && Clock::UnscaledTime() < restEnd);
}

/// The player meant it for what was there before. What began earlier may still end.
bool InputQueue::IsDropped(const InputEvent& event) {
    using enum InputEvent::Type;
    if (event.type == PointerDown) Note(event.position);
    const bool begins =
        event.type == PointerDown || event.type == KeyDown || event.type == Text || event.type == Composition;
    return begins && IsInPause();
}

void InputQueue::Note(Vec2 press) {
    constexpr double rest = 0.6;       // seconds; who taps twice in one doesn't read
    constexpr float samePlace = 0.05f; // of the screen's height
    const bool goesOn =
        Clock::UnscaledTime() < restEnd && (press - lastPress).Length() < samePlace * Stage::GetSize().y;
    needsRest = needsRest && goesOn;
    lastPress = press;
    restEnd = Clock::UnscaledTime() + rest;
}
