#include "engine/stage/DrawList.h"

#include "engine/core/Frame.h"
#include "engine/core/Scenes.h"
#include "engine/stage/Drawable.h"

#include <algorithm>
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
        return false;
    });
    std::stable_sort(drawables.begin(), drawables.end(), [&](const Drawable* a, const Drawable* b) {
        const auto key = [&](const Drawable* one) {
            return std::tuple(Drawable::RankOf(one->GetSortingLayer()), one->GetSortingOrder(),
                              places[one->GetObject()]);
        };
        return key(a) < key(b);
    });
    return drawables;
}

} // namespace DrawList
