/*
 * Keeps an object in DrawList while it is enabled. Changes to its layer, order or parent ask for a
 * new sort, whereas a move only requests a frame, since the sorting key holds no coordinates.
 */
#include "engine/stage/Drawable.h"

#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/stage/DrawList.h"
#include "engine/stage/SortingLayers.h"

REFLECT(Drawable, Component) {
    PROPERTY(sortingLayer, GetSortingLayer, SetSortingLayer);
    PROPERTY(sortingOrder, GetSortingOrder, SetSortingOrder);
}

void Drawable::SetSortingLayer(const std::string& name) {
    sortingLayer = name;
    // Looked up once here, so that sorting compares plain numbers.
    sortingRank = SortingLayers::GetRank(name);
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
void Drawable::OnParentChanged() {
    DrawList::SortLater();
}
