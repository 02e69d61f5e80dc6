/*
 * Reads the model, system and processor from Linux's text files, asks SDL for the display, memory
 * and language, and keeps a random id in a file. A text file that can't be read counts as empty,
 * so its value is empty, too. Apart from the id, nothing is stored, so each call asks again.
 */
#include "engine/platform/Device.h"

#include "engine/platform/DataFolder.h"
#include "engine/platform/Files.h"

#include <SDL_cpuinfo.h>
#include <SDL_locale.h>
#include <SDL_stdinc.h>
#include <SDL_video.h>
#include <fmt/format.h>

#include <memory>
#include <random>

namespace Device {

namespace {

/// Returns what follows `name` in its line, without the separators and quotes around it.
std::string Field(const std::string& text, std::string_view name) {
    // An empty name is found at 0, so Model gets the first line of its file.
    const std::size_t start = text.find(name);
    if (start == std::string::npos) return {};
    // A separator follows, and the value may be quoted: NAME="value" or name : value.
    const std::size_t afterName = start + name.size();
    // PRETTY_NAME="Some OS" leaves ="Some OS" here. Then first is 2 and last is 8, which gives
    // Some OS. In a last line without a line break, substr stops at the end of the text.
    const std::string value = text.substr(afterName, text.find('\n', start) - afterName);
    const std::size_t first = value.find_first_not_of(" \t:=\"");
    if (first == std::string::npos) return {};
    const std::size_t last = value.find_last_not_of(" \"");
    return value.substr(first, last + 1 - first);
}

std::string ReadSystemFile(const char* path) {
    return Files::Read(path).value_or("");
}

} // namespace

std::string Model() {
    return Field(ReadSystemFile("/sys/devices/virtual/dmi/id/product_name"), "");
}

std::string System() {
    return Field(ReadSystemFile("/etc/os-release"), "PRETTY_NAME");
}

std::string Processor() {
    return Field(ReadSystemFile("/proc/cpuinfo"), "model name");
}

int ProcessorCount() {
    return SDL_GetCPUCount();
}

int MemoryMegabytes() {
    return SDL_GetSystemRAM();
}

Screen GetScreen() {
    SDL_DisplayMode mode = {};
    return SDL_GetDesktopDisplayMode(0, &mode) == 0 ? Screen{mode.w, mode.h} : Screen();
}

std::string Language() {
    const std::unique_ptr<SDL_Locale, decltype(&SDL_free)> locales(SDL_GetPreferredLocales(), &SDL_free);
    // SDL ends its list with an entry whose language is null, so an empty list gives an empty
    // text.
    return locales && locales->language ? locales->language : "";
}

std::string UniqueId() {
    const std::string file = DataFolder::File("device-id");
    if (const auto known = Files::Read(file); known && !known->empty()) return *known;
    std::random_device random;
    std::string id;
    // Each number has 32 bits and is padded to eight digits, so the id always has 32.
    for (int i = 0; i < 4; ++i) id += fmt::format("{:08x}", random());
    Files::Write(file, id);
    return id;
}

} // namespace Device
