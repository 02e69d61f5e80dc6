/*
 * Registers the values of Key with reflection under their own names, grouped into letters, digits,
 * function keys, navigation keys and the rest.
 */
#include "engine/core/Reflect.h"
#include "engine/graphics/InputEvent.h"

REFLECT(Key) {
    VALUES(A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z);
    VALUES(Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9);
    VALUES(F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12);
    VALUES(Left, Right, Up, Down, Home, End, PageUp, PageDown);
    VALUES(Space, Tab, Return, Escape, Backspace, Delete, Insert, Backquote, Minus, Plus, Back);
}
