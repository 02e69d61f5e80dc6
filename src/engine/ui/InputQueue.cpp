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

bool InputQueue::IsPaused() const {
    return pauseLength > 0 || Clock::UnscaledTime() < pauseEnd;
}

/// The player meant it for what was there before. What began earlier may still end.
bool InputQueue::IsDropped(const InputEvent& event) const {
    using enum InputEvent::Type;
    const bool begins =
        event.type == PointerDown || event.type == KeyDown || event.type == Text || event.type == Composition;
    return begins && IsPaused();
}
