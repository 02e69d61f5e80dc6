#pragma once

#include <string>

/// The device on which the client runs. For the GPU, see GraphicsContext.
namespace Device {

std::string Model();
std::string System();
std::string Processor();
int ProcessorCount();
int MemoryMegabytes();

struct Screen {
    int width = 0;
    int height = 0;
};
/// The size of the first display in pixels; zero if there is none.
Screen GetScreen();

/// Returns the code of the device's language, such as "en"; empty if none is set.
std::string Language();

/// A random id, created on the first run and kept in the data folder. It says nothing about the player.
std::string UniqueId();

} // namespace Device
