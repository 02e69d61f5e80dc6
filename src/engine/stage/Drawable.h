#pragma once

#include "engine/core/Component.h"

#include <string>
#include <utility>

class Renderer;

/// A component that cameras draw. A camera draws what is on its layers, sorted by sorting layer, then by
/// order, then by position in the tree.
class Drawable : public Component {
public:
    /// One of SortingLayers::Names.
    const std::string& GetSortingLayer() const { return sortingLayer; }
    void SetSortingLayer(const std::string& name);
    int GetSortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int order);
    /// The layer's rank, and the order within the layer.
    std::pair<int, int> GetSortingPlace() const { return {sortingRank, sortingOrder}; }

    /// Draws itself in world coordinates.
    virtual void Draw(Renderer& renderer) = 0;
    /// Whether it is drawn on top of everything, in screen pixels, instead of by cameras.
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
