#include "Leftovers.h"

#include "engine/core/Scenes.h"
#include "ui/framework/UIManager.h"

#include <fmt/format.h>
#include <malloc.h>

#include <iostream>
#include <numeric>
#include <stdexcept>

namespace {

std::size_t Count(const SceneObject& object) {
    std::size_t count = 1;
    for (const SceneObject* child : object.GetChildren()) count += Count(*child);
    return count;
}

std::size_t CountObjects() {
    std::size_t count = 0;
    Scenes::Walk([&](const SceneObject& object) {
        if (!object.GetParent()) count += Count(object);
        return false;
    });
    return count;
}

} // namespace

void Leftovers::Check(int battle) {
    UIManager::Instance()->HideAll(LayerType::Toast, true); // the last one is kept for the next message
    const std::size_t objects = CountObjects();
    const auto heap = mallinfo2();
    memory.push_back(static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6);
    std::cout << fmt::format("  at home: {} objects, {:.0f} MB", objects, memory.back()) << std::endl;
    if (battle == 1) firstObjects = objects;
    if (battle > 1 && objects > firstObjects)
        throw std::runtime_error(fmt::format(
            "{} objects are at home, but there were {} after the first battle", objects, firstObjects));

    // It depends on who fought last, so that only the mean of several says something.
    constexpr std::ptrdiff_t many = 20;
    if (std::ssize(memory) < 3 * many) return;
    const auto mean = [](auto begin) { return std::accumulate(begin, begin + many, 0.0) / many; };
    const double before = mean(memory.begin() + many / 2), now = mean(memory.end() - many);
    constexpr double most = 1.1;
    if (now > most * before)
        throw std::runtime_error(fmt::format("the memory has grown from {:.0f} to {:.0f} MB", before, now));
}
