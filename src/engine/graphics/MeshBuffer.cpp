#include "engine/graphics/MeshBuffer.h"

#include "engine/graphics/MeshBufferContent.h"

#include <algorithm>
#include <utility>

namespace {

/// Removes a clip rectangle that cuts nothing off. The visible items of a scrolling list can then be drawn in
/// one call with graphics outside of the list.
DrawState WithoutIdleClip(const DrawState& state, const Rect& bounds) {
    DrawState result = state;
    if (state.clip && state.clip->Intersect(bounds) == bounds) result.clip.reset();
    return result;
}

} // namespace

MeshBuffer::MeshBuffer()
    : content(std::make_unique<Content>()) {}
MeshBuffer::~MeshBuffer() = default;

int MeshBuffer::Create() {
    auto& items = content->items;
    if (content->freeItems.empty()) {
        items.emplace_back();
        return int(items.size()) - 1;
    }
    const int item = content->freeItems.back();
    content->freeItems.pop_back();
    return item;
}

void MeshBuffer::Remove(int item) {
    Hide(item);
    content->freeItems.push_back(item);
}

void MeshBuffer::Hide(int number) {
    Content::Item& item = content->items[std::size_t(number)];
    if (item.indices.empty()) return;
    item.indices.clear();
    content->ReleaseState(item.state);
    item.state = -1;
    content->isArranged = false;
}

void MeshBuffer::SetMesh(int number, const MeshRange& mesh, const DrawState& state, const Affine& transform,
                         Color32 tint) {
    const auto source = FindVertices(mesh);
    if (source.empty()) {
        Hide(number);
        return;
    }
    Content::Item& item = content->items[std::size_t(number)];
    content->Reserve(item, source.size());
    const auto copies = std::span(content->vertices).subspan(item.firstVertex, source.size());
    CopyVertices(source, transform, tint, copies.data());
    content->MarkChanged(item.firstVertex, item.firstVertex + source.size());

    item.bounds = FindBounds(copies);
    // Items were arranged in batches by which of them overlap. As long as this one stays within the bounds
    // that it had then, it can't overlap any further ones, so the batches stay right.
    const bool isInArrangedBounds = item.arrangedBounds.Intersect(item.bounds) == item.bounds;
    if (!isInArrangedBounds) content->isArranged = false;

    content->SetState(item, WithoutIdleClip(state, item.bounds));

    const MeshData& whole = mesh.mesh; // of which only a range is copied
    const auto firstInWhole = std::uint32_t(source.data() - whole.vertices.data());
    content->SetIndices(item, std::span(whole.indices).subspan(mesh.firstIndex, mesh.indexCount),
                        firstInWhole);
}

void MeshBuffer::SetOrder(std::span<const int> items) {
    if (std::equal(items.begin(), items.end(), content->order.begin(), content->order.end())) return;
    content->order.assign(items.begin(), items.end());
    content->isArranged = false;
}

void MeshBuffer::Content::Reserve(Item& item, std::size_t count) {
    if (count <= item.capacity) return;
    // Texts grow by a letter now and then. Spare capacity lets them keep their place in the buffer.
    const bool mayGrow = item.capacity > 0 || count > 4; // a simple image always has 4 vertices
    const std::size_t capacity = mayGrow ? count + count / 2 : count;
    unusedVertices += item.capacity;
    item.firstVertex = vertices.size();
    item.capacity = capacity;
    vertices.resize(vertices.size() + capacity);
    isArranged = false;
    if (unusedVertices > 1000 && unusedVertices > vertices.size() / 2) Compact();
}

void MeshBuffer::Content::Compact() {
    std::vector<Vertex> packed;
    packed.reserve(vertices.size() - unusedVertices);
    for (Item& item : items) {
        const auto from = vertices.begin() + std::ptrdiff_t(item.firstVertex);
        item.firstVertex = packed.size();
        packed.insert(packed.end(), from, from + std::ptrdiff_t(item.capacity));
    }
    vertices = std::move(packed);
    unusedVertices = 0;
    MarkChanged(0, vertices.size());
}

void MeshBuffer::Content::MarkChanged(std::size_t first, std::size_t end) {
    changedFirst = std::min(changedFirst, first);
    changedEnd = std::max(changedEnd, end);
}

/// Stores the indices relative to `firstVertex`, the first one that the mesh uses.
void MeshBuffer::Content::SetIndices(Item& item, std::span<const std::uint32_t> meshIndices,
                                     std::uint32_t firstVertex) {
    const auto isSame = [&](std::uint32_t own, std::uint32_t other) { return own == other - firstVertex; };
    if (std::equal(item.indices.begin(), item.indices.end(), meshIndices.begin(), meshIndices.end(), isSame))
        return;
    item.indices.resize(meshIndices.size());
    std::transform(meshIndices.begin(), meshIndices.end(), item.indices.begin(),
                   [&](std::uint32_t index) { return index - firstVertex; });
    isArranged = false;
}

void MeshBuffer::Content::SetState(Item& item, const DrawState& state) {
    // Use the new state before releasing the old one. Otherwise, an unchanged state could get another number.
    const int newState = UseState(state);
    if (item.state != newState) isArranged = false;
    if (item.state >= 0) ReleaseState(item.state);
    item.state = newState;
}

int MeshBuffer::Content::UseState(const DrawState& state) {
    int unused = -1;
    for (std::size_t i = 0; i < states.size(); ++i) {
        if (!states[i].users) {
            unused = int(i);
        } else if (states[i].state == state) {
            ++states[i].users;
            return int(i);
        }
    }
    if (unused < 0) {
        unused = int(states.size());
        states.emplace_back();
    }
    states[std::size_t(unused)] = {.state = state, .users = 1};
    return unused;
}

void MeshBuffer::Content::ReleaseState(int state) {
    State& released = states[std::size_t(state)];
    --released.users;
    if (released.users == 0) released.state = {}; // releases its texture
}

void MeshBuffer::Content::Upload() {
    if (!isArranged || !gpu.IsUploaded()) Arrange();
    if (!gpu.IsUploaded() || vertices.size() != uploadedVertices) {
        gpu.SetVertices(vertices);
        uploadedVertices = vertices.size();
    } else if (changedFirst < changedEnd) {
        gpu.Update(changedFirst, std::span(vertices).subspan(changedFirst, changedEnd - changedFirst));
    }
    // This is an empty range, which MarkChanged extends.
    changedFirst = vertices.size();
    changedEnd = 0;
    if (indicesChanged) gpu.SetIndices(indices);
    indicesChanged = false;
}

/// Finds the items that overlap a given one, without comparing it with all others.
class MeshBuffer::Content::Grid {
public:
    explicit Grid(Content& content)
        : content(content) {
        for (auto& cell : content.cells) cell.clear();
        content.wideItems.clear();
        content.placedItems.clear();
        Vec2 low = {1e9f, 1e9f};
        Vec2 high = -low;
        for (const int number : content.order) {
            const Item& item = content.items[std::size_t(number)];
            if (item.indices.empty()) continue;
            low = {std::min(low.x, item.bounds.x), std::min(low.y, item.bounds.y)};
            high = {std::max(high.x, item.bounds.Max().x), std::max(high.y, item.bounds.Max().y)};
        }
        origin = low;
        cellSize = {std::max(1.f, (high.x - low.x) / GridSide), std::max(1.f, (high.y - low.y) / GridSide)};
    }

    /// Returns the highest batch that contains something beneath the item. The item can't join a lower one.
    std::size_t FindHighestBatchBeneath(const Item& item) const {
        std::size_t highestBeneath = 0;
        const auto compareWith = [&](const std::vector<int>& others) {
            for (const int number : others) {
                const Item& other = content.items[std::size_t(number)];
                if (other.batch > highestBeneath && other.bounds.Overlaps(item.bounds))
                    highestBeneath = other.batch;
            }
        };
        const CellRange range = FindCells(item.bounds);
        if (range.IsWide()) {
            compareWith(content.placedItems);
        } else {
            compareWith(content.wideItems);
            range.ForEachCell([&](int cell) { compareWith(content.cells[std::size_t(cell)]); });
        }
        return highestBeneath;
    }

    void Add(int number) {
        content.placedItems.push_back(number);
        const CellRange range = FindCells(content.items[std::size_t(number)].bounds);
        if (range.IsWide()) {
            content.wideItems.push_back(number);
        } else {
            range.ForEachCell([&](int cell) { content.cells[std::size_t(cell)].push_back(number); });
        }
    }

private:
    struct CellRange {
        int left, bottom, right, top;
        bool IsWide() const { return (right - left + 1) * (top - bottom + 1) > 64; }
        template <class F>
        void ForEachCell(F&& visit) const {
            for (int y = bottom; y <= top; ++y) {
                for (int x = left; x <= right; ++x) visit(y * GridSide + x);
            }
        }
    };
    CellRange FindCells(const Rect& bounds) const {
        // A faulty layout can produce any position, even NaN.
        const auto cell = [](float place) { return int(std::fmin(std::fmax(place, 0.f), GridSide - 1.f)); };
        const Vec2 low = (bounds.Min() - origin) / cellSize, high = (bounds.Max() - origin) / cellSize;
        return {.left = cell(low.x), .bottom = cell(low.y), .right = cell(high.x), .top = cell(high.y)};
    }

    Content& content;
    Vec2 origin;
    Vec2 cellSize;
};

void MeshBuffer::Content::Arrange() {
    ChooseBatches();
    FillBatches();
    isArranged = true;
    indicesChanged = true;
}

/// Adds each item to the first batch with the same state that isn't drawn before something the item covers.
void MeshBuffer::Content::ChooseBatches() {
    Grid grid(*this);
    batchStates.clear();
    batchSizes.clear();
    for (const int number : order) {
        Item& item = items[std::size_t(number)];
        if (item.indices.empty()) continue;
        item.arrangedBounds = item.bounds;
        std::size_t batch = grid.FindHighestBatchBeneath(item);
        while (batch < batchStates.size() && batchStates[batch] != item.state) ++batch;
        if (batch == batchStates.size()) {
            batchStates.push_back(item.state);
            batchSizes.push_back(0);
        }
        item.batch = batch;
        batchSizes[batch] += item.indices.size();
        grid.Add(number);
    }
}

/// Gives each batch a range of the index buffer, which its items then fill in their order.
void MeshBuffer::Content::FillBatches() {
    batches.clear();
    nextIndices.clear();
    std::size_t total = 0;
    for (std::size_t i = 0; i < batchStates.size(); ++i) {
        batches.push_back({.state = states[std::size_t(batchStates[i])].state,
                           .firstIndex = std::uint32_t(total),
                           .indexCount = std::uint32_t(batchSizes[i])});
        nextIndices.push_back(total);
        total += batchSizes[i];
    }
    indices.resize(total);
    for (const int number : order) {
        const Item& item = items[std::size_t(number)];
        if (item.indices.empty()) continue;
        std::size_t& next = nextIndices[item.batch];
        for (const std::uint32_t index : item.indices) {
            indices[next] = index + std::uint32_t(item.firstVertex);
            ++next;
        }
    }
}
