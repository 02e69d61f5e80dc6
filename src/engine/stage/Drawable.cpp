#include "engine/stage/Drawable.h"

#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/stage/DrawList.h"

REFLECT(Drawable, Component) {
    PROPERTY(sortingLayer, GetSortingLayer, SetSortingLayer);
    PROPERTY(sortingOrder, GetSortingOrder, SetSortingOrder);
}

namespace {

std::vector<std::string> layerNames = {"Default"};

} // namespace

int Drawable::RankOf(std::string_view name) {
    const auto found = std::find(layerNames.begin(), layerNames.end(), name);
    if (found == layerNames.end()) layerNames.emplace_back(name);
    return static_cast<int>(std::find(layerNames.begin(), layerNames.end(), name) - layerNames.begin());
}

void Drawable::SetSortingLayers(std::initializer_list<std::string_view> names) {
    layerNames.assign(names.begin(), names.end());
}

void Drawable::SetSortingLayer(const std::string& name) {
    sortingLayer = name;
    sortingRank = RankOf(name);
    DrawList::SortLater();
}

void Drawable::SetSortingOrder(int order) {
    sortingOrder = order;
    DrawList::SortLater();
}

void Drawable::OnEnabled() {
    DrawList::Add(this);
}
void Drawable::OnDisabled() {
    DrawList::Remove(this);
}
void Drawable::OnMoved() {
    Frame::RequestDrawing();
}
