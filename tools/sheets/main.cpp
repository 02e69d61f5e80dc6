#include "Sheet.h"

#include <atomic>
#include <fmt/format.h>
#include <optional>
#include <stdexcept>
#include <thread>

namespace {

/// Draws all files on all cores; tells of each that fails, then throws.
std::vector<Drawing> DrawAll(std::span<char*> files) {
    std::vector<std::optional<Drawing>> drawings(files.size());
    std::atomic<std::size_t> next = 0;
    const auto draw = [&] {
        for (std::size_t i = next++; i < files.size(); i = next++) {
            try {
                drawings[i].emplace(files[i]);
            } catch (const std::exception& error) {
                fmt::print(stderr, "{}: {}\n", files[i], error.what());
            }
        }
    };
    std::vector<std::jthread> cores;
    for (unsigned i = 1; i < std::thread::hardware_concurrency(); i++) cores.emplace_back(draw);
    draw();
    cores.clear();

    std::vector<Drawing> all;
    for (auto& drawing : drawings) {
        if (!drawing) throw std::runtime_error("There is no sheet without all its drawings");
        all.push_back(std::move(*drawing));
    }
    return all;
}

} // namespace

/// sheets STEM DRAWING.svg...: packs the drawings into STEM.png and STEM.json. Sprites are named as given.
int main(int count, char** arguments) try {
    if (count < 3) throw std::runtime_error("usage: sheets STEM DRAWING.svg...");
    Sheet::Write(DrawAll({arguments + 2, arguments + count}), arguments[1]);
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}
