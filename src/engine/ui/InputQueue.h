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

    void Pause(double seconds) { pause.length = seconds; }
    void AskForRest();
    /// Whether the press that was just taken goes on with others, though the player was to rest first.
    bool LacksRest() const { return needsRest; }
    /// The same for the last key; also when there is something new since it went down.
    bool DoKeysLackRest() const { return keysNeedRest; }
    bool IsPaused() const;

private:
    /// Begins with the next frame, however long this one takes.
    struct Span {
        double length = 0;
        double end = 0;

        void BeginFrame();
        bool IsOver() const;
    };

    bool IsDropped(const InputEvent& event);
    void Note(Vec2 press);
    void Note(Key press);

    std::deque<InputEvent> waiting;
    bool isTaking = false; ///< What happens now is the player's doing.
    Span pause;

    bool needsRest = false;
    Span reading;       ///< No press that comes so soon is one after a rest.
    Vec2 lastPress;     ///< dropped or not
    double restEnd = 0; ///< until then another one there goes on with it

    bool keysNeedRest = false;
    Span keyCooldown; ///< Until it is over, the last key goes on, or any when there is something new.
    Key lastKey = Key::None;
};
