#pragma once

#include "engine/graphics/GpuMesh.h"
#include "engine/graphics/MeshBuffer.h"

#include <array>

/// The content of a MeshBuffer, which the renderer reads, too. Each item owns a range of the vertices. The
/// indices are written again, in batches, whenever the arrangement changes.
struct MeshBuffer::Content {
    struct Item {
        std::size_t firstVertex = 0;
        std::size_t capacity = 0; ///< number of vertices reserved for the item
        std::vector<std::uint32_t> indices;
        Rect bounds;
        Rect arrangedBounds; ///< bounds when its batch was chosen; the batch stays right for smaller ones
        int state = -1;
        std::size_t batch = 0;
    };
    struct State {
        DrawState state;
        int users = 0;
    };
    class Grid;

    /// Uploads all changes to the GPU.
    void Upload();

    void Reserve(Item& item, std::size_t count);
    void Compact();
    void MarkChanged(std::size_t first, std::size_t end);
    void SetIndices(Item& item, std::span<const std::uint32_t> meshIndices, std::uint32_t firstVertex);
    void SetState(Item& item, const DrawState& state);
    int UseState(const DrawState& state);
    void ReleaseState(int state);
    void Arrange();
    void ChooseBatches();
    void FillBatches();

    std::vector<Item> items;
    std::vector<int> freeItems;
    std::vector<int> order;
    std::vector<State> states;
    std::vector<Vertex> vertices;
    std::size_t unusedVertices = 0; ///< no longer reserved for any item

    std::vector<DrawBatch> batches;
    std::vector<std::uint32_t> indices;
    bool isArranged = false;
    bool indicesChanged = false;

    GpuMesh gpu;
    std::size_t uploadedVertices = 0;
    std::size_t changedFirst = 0;
    std::size_t changedEnd = 0;

    // Kept between arrangements, to reuse their memory.
    static constexpr int GridSide = 32;
    std::vector<int> batchStates;
    std::vector<std::size_t> batchSizes;  ///< number of indices in each batch
    std::vector<std::size_t> nextIndices; ///< where the next item's indices go in each batch
    std::array<std::vector<int>, GridSide * GridSide> cells; ///< the items in each cell
    std::vector<int> wideItems;   ///< items that cover too many cells to be listed there
    std::vector<int> placedItems; ///< all items added to the grid so far
};
