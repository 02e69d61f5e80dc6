#pragma once

#include "engine/graphics/GpuMesh.h"
#include "engine/graphics/MeshBuffer.h"

#include <array>

/// What a MeshBuffer holds, for itself and the renderer. Each item owns a run of the vertices; the indices
/// are written anew, in batches, whenever the arrangement changes.
struct MeshBuffer::Content {
    struct Item {
        std::size_t firstVertex = 0;
        std::size_t capacity = 0; ///< vertices that may be there
        std::vector<std::uint32_t> indices;
        Rect bounds;
        Rect arrangedBounds; ///< as when it was given its batch: while it stays inside, so may the batch
        int state = -1;
        std::size_t batch = 0;
    };
    struct State {
        DrawState state;
        int users = 0;
    };
    class Grid;

    /// Brings the graphics card up to date.
    void Upload();

    void Reserve(Item& item, std::size_t count);
    void Compact();
    void MarkChanged(std::size_t first, std::size_t end);
    void SetIndices(Item& item, std::span<const std::uint32_t> meshIndices, std::uint32_t firstVertex);
    int UseState(const DrawState& state);
    void ReleaseState(int state);
    void Arrange();

    std::vector<Item> items;
    std::vector<int> freeItems;
    std::vector<int> order;
    std::vector<State> states;
    std::vector<Vertex> vertices;
    std::size_t unusedVertices = 0; ///< vertices that belong to no item any more

    std::vector<DrawBatch> batches;
    std::vector<std::uint32_t> indices;
    bool isArranged = false;
    bool indicesChanged = false;

    GpuMesh gpu;
    std::size_t uploadedVertices = 0;
    std::size_t changedFirst = 0;
    std::size_t changedEnd = 0;

    // Kept from one arrangement to the next for their memory.
    static constexpr int GridSide = 32;
    std::vector<int> batchStates;
    std::vector<std::size_t> batchSizes;  ///< in indices
    std::vector<std::size_t> nextIndices; ///< for each batch, where the next item's indices go
    std::array<std::vector<int>, GridSide * GridSide> cells; ///< the items in each
    std::vector<int> wideItems;   ///< items that cover too many cells to be listed there
    std::vector<int> placedItems; ///< all so far
};
