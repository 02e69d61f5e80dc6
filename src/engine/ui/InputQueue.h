#pragma once

#include "engine/graphics/InputEvent.h"

#include <deque>
#include <optional>

/// Holds the device's events until they can be handled. Each phase of a touch is handled in a separate frame.
/// Presses and keys that begin during a pause (see EventSystem::Pause) are dropped.
class InputQueue {
public:
    /// Adds the events since the last frame.
    void BeginFrame();
    /// The next event to handle in this frame; empty if there is none, or if the others have to wait.
    std::optional<InputEvent> Take();

    void Pause(double seconds) { pause.Start(seconds); }
    void BlockHastyInput();
    /// Whether the press that was just taken came too soon; see EventSystem::BlockHastyInput.
    bool IsPressHasty() const { return blocksHastyPresses; }
    /// The same for the last key. Also true if BlockHastyInput was called after it.
    bool IsKeyHasty() const { return blocksHastyKeys; }
    bool IsPaused() const;

private:
    /// A timer that starts with the next frame, however long the current one takes.
    class FrameTimer {
    public:
        void Start(double seconds) { length = seconds; }
        void BeginFrame();
        bool IsOver() const;

    private:
        double length = 0; ///< 0 once it has started
        double end = 0;
    };

    void NotePress(const InputEvent& event);
    void NotePress(Vec2 position);
    void NotePress(Key key);
    bool IsDropped(const InputEvent& event) const;

    std::deque<InputEvent> waiting;
    /// Whether an event is being handled, so that what happens now is caused by the player.
    bool isHandlingInput = false;
    FrameTimer pause;

    bool blocksHastyPresses = false;
    FrameTimer readingTime;  ///< until then, every press is hasty
    Vec2 lastPress;          ///< position of the last press, even if it was dropped
    double tappingUntil = 0; ///< until then, another press at the same place is hasty

    bool blocksHastyKeys = false;
    FrameTimer keyCooldown; ///< until then, `lastKey` is hasty if pressed again; if it is None, any key is
    Key lastKey = Key::None;
};
