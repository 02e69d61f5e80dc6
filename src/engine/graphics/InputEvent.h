#pragma once

#include "engine/core/Math.h"

#include <cstdint>
#include <string>

/// The keys the client tells apart. A letter or digit is the one printed on the player's own keyboard.
enum class Key : std::uint8_t {
    // clang-format off
    None,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Left, Right, Up, Down, Home, End, PageUp, PageDown,
    Space, Tab, Return, Escape, Backspace, Delete, Insert, Backquote, Minus, Plus,
    Back, ///< the phone's own "back"
    // clang-format on
};

/// One thing the player or the system did, as the window hands it over each frame.
struct InputEvent {
    enum class Type : std::uint8_t {
        PointerDown,
        PointerMove, ///< also of a mouse whose button isn't pressed
        PointerUp,
        Wheel,
        KeyDown, ///< also repeated while a key is held
        KeyUp,
        Text,        ///< `text` was entered
        Composition, ///< `text` is being composed by an input method; empty when that ends
        Resized,     ///< the picture has another size, which `position` holds
        FocusLost,
        FocusGained,
        Quit,
    };

    Type type;
    int finger = 0;     ///< 0 is the mouse, touches count from 1
    Vec2 position = {}; ///< of the pointer in pixels from the picture's lower left
    Vec2 wheel = {};    ///< notches, up and right positive

    Key key = Key::None;
    bool repeated = false;
    bool shift = false;
    bool control = false; ///< control, or the command key where that takes its place
    bool alt = false;

    std::string text = {};
    int cursor = 0;   ///< in the text being composed, in characters
    int selected = 0; ///< characters from there on that the input method is working on
};
