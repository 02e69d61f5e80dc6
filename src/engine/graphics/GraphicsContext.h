#pragma once

#include <string>

/// Tells what lives on the graphics card whether it is still there: with its window all of it goes at once.
namespace GraphicsContext {

/// The number of the open window's context, never used twice; 0 without a window.
int Current();

/// The name of the graphics processor; empty without a window.
std::string Processor();

void Begin();
void End();

} // namespace GraphicsContext
