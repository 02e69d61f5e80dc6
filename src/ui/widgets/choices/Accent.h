#pragma once

class Button;

/// Gives a button the accent colour, or takes it away. Each screen has one button in that colour, for what
/// most players came for. Call this if the choice of the button depends on why the player opened the screen.
void SetAccent(const Button* button, bool isAccent);
