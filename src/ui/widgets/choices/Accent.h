#pragma once

class Button;

/// Whether a button has the accent's colour, which one button of a screen has: what most players came for.
/// For those that lose it when the player came for something else.
void SetAccent(const Button* button, bool isAccent);
