#pragma once

/// Tells what lives on the graphics card whether it is still there: with its window all of it goes at once.
namespace GraphicsContext {

/// The number of the open window's context, never used twice; 0 without a window.
int Current();

void Begin();
void End();

} // namespace GraphicsContext
