#include "engine/stage/DrawList.h"

#include "engine/core/Frame.h"
#include "engine/core/Scenes.h"
#include "engine/stage/Drawable.h"

#include <algorithm>
#include <ranges>
#include <tuple>
#include <unordered_map>

namespace DrawList {

namespace {

std::vector<Drawable*> drawables;
bool isSorted = true;

} // namespace

void Add(Drawable* drawable) {
    drawables.push_back(drawable);
    SortLater();
}

void Remove(Drawable* drawable) {
    std::erase(drawables, drawable);
    Frame::RequestDrawing();
}

void SortLater() {
    isSorted = false;
    Frame::RequestDrawing();
}

const std::vector<Drawable*>& Get() {
    if (isSorted) return drawables;
    isSorted = true;
    std::unordered_map<const SceneObject*, int> places;
    Scenes::Walk([&](SceneObject& object) {
        places.emplace(&object, static_cast<int>(places.size()));
        return false; // so that all objects are visited
    });
    // Sorts by layer and order, then by the position in the scene.
    using Placed = std::pair<std::tuple<std::pair<int, int>, int>, Drawable*>;
    std::vector<Placed> placed;
    placed.reserve(drawables.size());
    for (Drawable* one : drawables)
        placed.push_back({{one->GetSortingPlace(), places[one->GetObject()]}, one});
    std::ranges::stable_sort(placed, {}, &Placed::first); // drawables of the same object keep their order
    std::ranges::copy(std::views::values(placed), drawables.begin());
    return drawables;
}

} // namespace DrawList
