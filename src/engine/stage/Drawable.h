#pragma once

#include "engine/core/Component.h"

#include <string>
#include <utility>

class Renderer;

/// A component that is seen by cameras. They draw what is on their layers, by sorting layer, then by order,
/// then in the order of the tree.
class Drawable : public Component {
public:
    /// One of SortingLayers.
    const std::string& GetSortingLayer() const { return sortingLayer; }
    void SetSortingLayer(const std::string& name);
    int GetSortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int order);
    /// The rank of the layer, and the order in it.
    std::pair<int, int> GetSortingPlace() const { return {sortingRank, sortingOrder}; }

    /// Draws itself in the world's coordinates.
    virtual void Draw(Renderer& renderer) = 0;
    /// Whether it is drawn over everything in the screen's own pixels instead of by cameras.
    virtual bool IsOverlay() const { return false; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnMoved() override;
    void OnParentChanged() override;

private:
    std::string sortingLayer = "Default";
    int sortingRank = 0;
    int sortingOrder = 0;
};
