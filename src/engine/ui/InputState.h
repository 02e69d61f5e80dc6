#pragma once

#include "engine/ui/Input.h"

/// How the event system keeps Input up to date.
namespace InputState {

/// Ends what was only true in the last frame.
void BeginFrame();

/// False when the event has to wait for the next frame, so that a touch shows each of its phases in a frame
/// of its own.
bool Apply(const InputEvent& event);

/// Somebody used the key: it counts as not pressed.
void Hide(Key key);
/// It was meant for what is selected, and still counts for whoever wants to know of it.
void MarkUsed(Key key);

void Reset();

} // namespace InputState
