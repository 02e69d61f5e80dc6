#pragma once

#include "engine/core/Component.h"

#include <string>
#include <string_view>

class Renderer;

/// A component that is seen by cameras. They draw what is on their layers, by sorting layer, then by order,
/// then in the order of the tree.
class Drawable : public Component {
public:
    const std::string& GetSortingLayer() const { return sortingLayer; }
    void SetSortingLayer(const std::string& name);
    int GetSortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int order);

    /// Draws itself in the world's coordinates.
    virtual void Draw(Renderer& renderer) = 0;
    /// Whether it is drawn over everything in the screen's own pixels instead of by cameras.
    virtual bool IsOverlay() const { return false; }

    /// The place of a sorting layer among the others. They are known by their order of first mention;
    /// "Default" comes first.
    static int RankOf(std::string_view sortingLayer);
    /// Fixes the order of the game's own layers, from back to front.
    static void SetSortingLayers(std::initializer_list<std::string_view> names);

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnMoved() override;

private:
    friend class Stage;

    std::string sortingLayer = "Default";
    int sortingRank = 0;
    int sortingOrder = 0;
};
