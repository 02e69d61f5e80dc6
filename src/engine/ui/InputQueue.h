#pragma once

#include "engine/graphics/InputEvent.h"

#include <deque>
#include <optional>

/// What the device tells, until its turn comes: a touch shows each of its phases in a frame of its own, and
/// what begins in a pause is dropped.
class InputQueue {
public:
    /// Adds what came since the last frame.
    void BeginFrame();
    /// The next event of this frame; none when the rest has to wait.
    std::optional<InputEvent> Take();

    void Pause(double seconds) { pause.Start(seconds); }
    void AskForRest();
    /// Whether the press that was just taken goes on with others, though the player was to rest first.
    bool IsPressHasty() const { return blocksHastyPresses; }
    /// The same for the last key; also when there is something new since it went down.
    bool DoKeysLackRest() const { return blocksHastyKeys; }
    bool IsPaused() const;

private:
    /// Begins with the next frame, however long this one takes.
    class FrameTimer {
    public:
        void Start(double seconds) { length = seconds; }
        void BeginFrame();
        bool IsOver() const;

    private:
        double length = 0; ///< until the next frame begins
        double end = 0;
    };

    void NotePress(const InputEvent& event);
    void NotePress(Vec2 position);
    void NotePress(Key key);
    bool IsDropped(const InputEvent& event) const;

    std::deque<InputEvent> waiting;
    bool isHandlingInput = false; ///< What happens now is the player's doing.
    FrameTimer pause;

    bool blocksHastyPresses = false;
    FrameTimer readingTime; ///< No press that comes so soon is one after a rest.
    Vec2 lastPress;         ///< dropped or not
    double hastyUntil = 0;  ///< until then another one there goes on with it

    bool blocksHastyKeys = false;
    FrameTimer keyCooldown; ///< Until it is over, the last key goes on, or any when there is something new.
    Key lastKey = Key::None;
};
