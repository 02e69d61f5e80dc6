#pragma once

#include <string>

/// What the client runs on. Graphics tells about the graphics processor.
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
/// The first display in pixels; nothing without one.
Screen GetScreen();

/// The language that the player set for the device, as its code: "en". Empty when there is none.
std::string Language();

/// A random id, made on the first run and kept in the data folder. It tells nothing about the player.
std::string UniqueId();

} // namespace Device
