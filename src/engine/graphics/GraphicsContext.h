#pragma once

#include <string>

/// Lets objects find out whether their data is still on the GPU. All of it is lost when the window closes.
namespace GraphicsContext {

/// The number of the open window's OpenGL context, which is never reused; 0 without a window.
int Current();

/// The GPU's name; empty without a window.
std::string Processor();

void Begin();
void End();

} // namespace GraphicsContext
