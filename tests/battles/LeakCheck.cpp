#include "LeakCheck.h"

#include "engine/core/Frame.h"
#include "engine/core/Scenes.h"
#include "engine/text/GlyphAtlas.h"
#include "ui/framework/BaseUIView.h"
#include "ui/framework/UIManager.h"

#include <fmt/ranges.h>
#include <malloc.h>

#include <algorithm>
#include <iostream>
#include <iterator>
#include <numeric>
#include <stdexcept>

namespace {

void AddPaths(const SceneObject& object, std::vector<std::string>& paths) {
    // Services, tooltips and accessories are created when they are first needed, and then kept.
    if (object.name.ends_with(" Singleton") || object.name == "Tooltip" || object.name == "accessory") return;
    paths.push_back(object.GetPath());
    for (const SceneObject* child : object.GetChildren()) AddPaths(*child, paths);
}

/// Returns the paths of all objects in alphabetical order.
std::vector<std::string> FindPaths() {
    std::vector<std::string> paths;
    Scenes::Walk([&](const SceneObject& object) {
        if (!object.GetParent()) AddPaths(object, paths);
        return false;
    });
    std::ranges::sort(paths);
    return paths;
}

/// Closed views are kept for reuse. Which ones exist depends on what the player opened, so they would look
/// like leaks. They are gone after the next frame.
void DestroyClosedViews() {
    for (BaseUIView* view : UIManager::Instance()->GetComponentsInChildren<BaseUIView>(true)) {
        if (!view->IsOpen()) view->GetObject()->Destroy();
    }
}

} // namespace

void LeakCheck::Check() {
    UIManager::Instance()->HideAll(LayerType::Toast, true);
    DestroyClosedViews();
    GlyphAtlas::Main().Restart(); // The atlas keeps glyphs until its pages are full.
    Frame::Run(1.0 / 60);
    const std::vector<std::string> objects = FindPaths();
    const auto heap = mallinfo2();
    memory.push_back(static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6);
    std::cout << fmt::format("  at home: {} objects, {:.0f} MB", objects.size(), memory.back()) << std::endl;
    if (firstObjects.empty()) firstObjects = objects;
    if (objects.size() > firstObjects.size()) {
        std::vector<std::string> added;
        std::ranges::set_difference(objects, firstObjects, std::back_inserter(added));
        throw std::runtime_error(fmt::format("{} more objects at home than after the first battle: {}",
                                             added.size(), fmt::join(added, ", ")));
    }

    // Memory depends on which creatures fought last, so only the mean of several battles is meaningful.
    constexpr std::ptrdiff_t many = 20;
    if (std::ssize(memory) < 3 * many) return;
    const auto mean = [](auto begin) { return std::accumulate(begin, begin + many, 0.0) / many; };
    const double before = mean(memory.begin() + many / 2);
    const double now = mean(memory.end() - many);
    constexpr double maxGrowth = 1.1;
    if (now > maxGrowth * before)
        throw std::runtime_error(fmt::format("memory has grown from {:.0f} to {:.0f} MB", before, now));
}
