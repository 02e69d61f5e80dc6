#include "Leftovers.h"

#include "config/ViewNames.h"
#include "engine/core/Frame.h"
#include "engine/core/Scenes.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/ui/Label.h"
#include "ui/framework/UIManager.h"

#include <fmt/ranges.h>
#include <malloc.h>

#include <algorithm>
#include <iostream>
#include <iterator>
#include <numeric>
#include <stdexcept>

namespace {

void Note(const SceneObject& object, std::vector<std::string>& paths) {
    paths.push_back(object.GetPath());
    for (const SceneObject* child : object.GetChildren()) Note(*child, paths);
}

/// Of all objects, in the order of the alphabet.
std::vector<std::string> FindPaths() {
    std::vector<std::string> paths;
    Scenes::Walk([&](const SceneObject& object) {
        if (!object.GetParent()) Note(object, paths);
        return false;
    });
    std::ranges::sort(paths);
    return paths;
}

} // namespace

/// Battles lead back to the page where they began.
static void GoHome() {
    for (int i = 0; i < 10; ++i) {
        BaseUIView* top = UIManager::Instance()->GetCurrentView();
        if (!top || top->GetViewProperty().Name == ViewNames::HomeCentre) return;
        if (Label* DBG = top->GetObject()->GetComponentInChildren<Label>()) std::cout << "DBG " << top->GetViewProperty().Name << ": " << DBG->GetText() << std::endl;
        top->HideAndDestroy(ViewTransitionType::Deactivate);
    }
}

void Leftovers::Check() {
    GoHome();
    // The last message is kept for the next. It goes with the end of a frame.
    UIManager::Instance()->HideAll(LayerType::Toast, true);
    GlyphAtlas::Main().StartAnew(); // letters are kept until their pages are full
    Frame::Run(1.0 / 60);
    const std::vector<std::string> objects = FindPaths();
    const auto heap = mallinfo2();
    memory.push_back(static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6);
    std::cout << fmt::format("  at home: {} objects, {:.0f} MB", objects.size(), memory.back()) << std::endl;
    if (firstObjects.empty()) firstObjects = objects;
    if (objects.size() > firstObjects.size()) {
        std::vector<std::string> added;
        std::ranges::set_difference(objects, firstObjects, std::back_inserter(added));
        throw std::runtime_error(
            fmt::format("{} objects are at home that weren't there after the first battle: {}", added.size(),
                        fmt::join(added, ", ")));
    }

    // It depends on who fought last, so that only the mean of several says something.
    constexpr std::ptrdiff_t many = 20;
    if (std::ssize(memory) < 3 * many) return;
    const auto mean = [](auto begin) { return std::accumulate(begin, begin + many, 0.0) / many; };
    const double before = mean(memory.begin() + many / 2), now = mean(memory.end() - many);
    constexpr double most = 1.1;
    if (now > most * before)
        throw std::runtime_error(fmt::format("the memory has grown from {:.0f} to {:.0f} MB", before, now));
}
