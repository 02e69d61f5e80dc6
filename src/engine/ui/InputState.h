#pragma once

#include "engine/ui/Input.h"

/// Updates the state that Input reports. Called by the event system.
namespace InputState {

/// Resets everything that only applied to the last frame.
void BeginFrame();

/// Applies an event. Returns false if it has to wait for the next frame, so that each phase of a touch is
/// visible for a frame.
bool Apply(const InputEvent& event);

/// The key has been used, so Input reports it as not pressed.
void Hide(Key key);
/// The selected object has used the key. Input still reports it, but WasUsed is true.
void MarkUsed(Key key);

void Reset();

} // namespace InputState
