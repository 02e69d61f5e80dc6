#include "Sheet.h"

#include <algorithm>
#include <atomic>
#include <fmt/format.h>
#include <optional>
#include <stdexcept>
#include <thread>

namespace fs = std::filesystem;

namespace {

struct Source {
    fs::path folder, name;
};

/// Finds the drawings that the arguments list: absolute folders, each followed by files or folders below it.
std::vector<Source> FindDrawings(std::span<char*> arguments) {
    std::vector<Source> drawings;
    fs::path folder;
    for (const fs::path argument : arguments) {
        if (argument.is_absolute()) {
            folder = argument;
        } else if (fs::is_directory(folder / argument)) {
            const auto firstNew = std::ptrdiff_t(drawings.size());
            for (const auto& file : fs::recursive_directory_iterator((folder / argument).lexically_normal()))
                if (file.path().extension() == ".svg")
                    drawings.push_back({folder, file.path().lexically_relative(folder)});
            std::ranges::sort(drawings.begin() + firstNew, drawings.end(), {}, &Source::name);
        } else {
            drawings.push_back({folder, argument});
        }
    }
    return drawings;
}

/// Renders the drawings on all cores. Prints an error for each one that fails, then throws.
std::vector<Drawing> DrawAll(const std::vector<Source>& sources, double size) {
    std::vector<std::optional<Drawing>> drawings(sources.size());
    std::atomic<std::size_t> next = 0;
    const auto draw = [&] {
        for (std::size_t i = next++; i < sources.size(); i = next++) {
            const auto& [folder, name] = sources[i];
            try {
                Drawing& drawing = drawings[i].emplace(folder / name, size);
                drawing.name = fs::path(name).replace_extension();
            } catch (const std::exception& error) {
                fmt::print(stderr, "{}: {}\n", name.string(), error.what());
            }
        }
    };
    std::vector<std::jthread> threads;
    for (unsigned i = 1; i < std::thread::hardware_concurrency(); i++) threads.emplace_back(draw);
    draw();
    threads.clear(); // joins them

    std::vector<Drawing> all;
    for (auto& drawing : drawings) {
        if (!drawing) throw std::runtime_error("no sheet was written, because some drawings are invalid");
        all.push_back(std::move(*drawing));
    }
    return all;
}

} // namespace

/// Packs drawings into a sprite sheet. TABLE is the file to write, see Sheet::Write. Each FOLDER is an
/// absolute path, and the DRAWINGs after it are paths of files or folders below it. These paths also become
/// the sprites' names. --half renders everything at half the size.
int main(int count, char** words) try {
    std::span<char*> arguments(words + 1, words + count);
    const bool isHalf = !arguments.empty() && arguments[0] == std::string_view("--half");
    if (isHalf) arguments = arguments.subspan(1);
    if (arguments.size() < 3)
        throw std::runtime_error("usage: sheets [--half] TABLE FOLDER DRAWING... [FOLDER DRAWING...]...");
    const double size = isHalf ? 0.5 : 1;
    const std::vector<Source> sources = FindDrawings(arguments.subspan(1));
    Sheet::Write(DrawAll(sources, size), arguments[0]);
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}
