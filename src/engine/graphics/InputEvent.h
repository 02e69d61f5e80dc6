#pragma once

#include "engine/core/Math.h"

#include <cstdint>
#include <string>

/// The keys that the client distinguishes. Letters and digits are those printed on the player's own keyboard.
enum class Key : std::uint8_t {
    // clang-format off
    None,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Left, Right, Up, Down, Home, End, PageUp, PageDown,
    Space, Tab, Return, Escape, Backspace, Delete, Insert, Backquote, Minus, Plus,
    Back, ///< the phone's back button
    // clang-format on
};

/// Something that the player or the system did. The window returns these events each frame.
struct InputEvent {
    enum class Type : std::uint8_t {
        PointerDown,
        PointerMove, ///< also without a pressed button
        PointerUp,
        Wheel,
        KeyDown, ///< also repeatedly while the key is held
        KeyUp,
        Text,        ///< `text` was entered
        Composition, ///< `text` is being composed by an input method; empty at the end
        Resized,     ///< the drawing area now has the size `position`, or its content was lost
        FocusLost,
        FocusGained,
        Quit,
    };

    Type type;
    int finger = 0;     ///< 0 is the mouse; touches count from 1
    Vec2 position = {}; ///< the pointer's, in pixels from the drawing area's lower left corner
    Vec2 wheel = {};    ///< in notches; up and right are positive

    Key key = Key::None;
    bool repeated = false;
    bool shift = false;
    bool control = false; ///< the control key, or the command key on keyboards that use that instead
    bool alt = false;

    std::string text = {};
    int cursor = 0;   ///< caret in the composed text, in characters
    int selected = 0; ///< number of characters after the caret that the input method is working on
};
