#include "engine/graphics/MeshBuffer.h"

#include "engine/graphics/MeshBufferContent.h"

#include <algorithm>
#include <utility>

namespace {

/// The state without a rectangle that cuts nothing off, so that what lies inside a scrolled list stays
/// together with the rest.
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
    if (source.empty()) return Hide(number);
    Content::Item& item = content->items[std::size_t(number)];
    content->Reserve(item, source.size());
    Vertex* vertices = &content->vertices[item.firstVertex];
    CopyVertices(source, transform, tint, vertices);
    content->MarkChanged(item.firstVertex, item.firstVertex + source.size());

    Vec2 low = vertices->position, high = low;
    for (std::size_t i = 1; i < source.size(); ++i) {
        const Vec2 at = vertices[i].position;
        low = {std::min(low.x, at.x), std::min(low.y, at.y)};
        high = {std::max(high.x, at.x), std::max(high.y, at.y)};
    }
    item.bounds = Rect::FromCorners(low, high);
    if (item.arrangedBounds.Intersect(item.bounds) != item.bounds) content->isArranged = false;

    const int newState = content->UseState(WithoutIdleClip(state, item.bounds));
    if (item.state != newState) content->isArranged = false;
    if (item.state >= 0) content->ReleaseState(item.state);
    item.state = newState;

    const auto firstUsed = std::uint32_t(source.data() - mesh.mesh.vertices.data());
    const auto begin = mesh.mesh.indices.begin() + std::ptrdiff_t(mesh.firstIndex);
    const auto isSame = [&](std::uint32_t own, std::uint32_t given) { return own == given - firstUsed; };
    if (item.indices.size() == mesh.indexCount &&
        std::equal(item.indices.begin(), item.indices.end(), begin, isSame)) {
        return;
    }
    item.indices.resize(mesh.indexCount);
    std::transform(begin, begin + std::ptrdiff_t(mesh.indexCount), item.indices.begin(),
                   [&](std::uint32_t index) { return index - firstUsed; });
    content->isArranged = false;
}

void MeshBuffer::SetOrder(std::span<const int> items) {
    if (std::equal(items.begin(), items.end(), content->order.begin(), content->order.end())) return;
    content->order.assign(items.begin(), items.end());
    content->isArranged = false;
}

void MeshBuffer::Content::Reserve(Item& item, std::size_t count) {
    if (count <= item.room) return;
    // Texts grow by a letter now and then: room to spare keeps them in their place.
    const std::size_t room = item.room || count > 4 ? count + count / 2 : count;
    lostRoom += item.room;
    item.firstVertex = vertices.size();
    item.room = room;
    vertices.resize(vertices.size() + room);
    isArranged = false;
    if (lostRoom > 1000 && lostRoom > vertices.size() / 2) Compact();
}

void MeshBuffer::Content::Compact() {
    std::vector<Vertex> packed;
    packed.reserve(vertices.size() - lostRoom);
    for (Item& item : items) {
        const auto from = vertices.begin() + std::ptrdiff_t(item.firstVertex);
        item.firstVertex = packed.size();
        packed.insert(packed.end(), from, from + std::ptrdiff_t(item.room));
    }
    vertices = std::move(packed);
    lostRoom = 0;
    MarkChanged(0, vertices.size());
}

void MeshBuffer::Content::MarkChanged(std::size_t first, std::size_t end) {
    changedFirst = std::min(changedFirst, first);
    changedEnd = std::max(changedEnd, end);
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
    states[std::size_t(unused)] = {state, 1};
    return unused;
}

void MeshBuffer::Content::ReleaseState(int state) {
    State& released = states[std::size_t(state)];
    if (--released.users == 0) released.state = {}; // lets go of its texture
}

void MeshBuffer::Content::Upload() {
    if (!isArranged || !gpu.IsFilled()) Arrange();
    if (!gpu.IsFilled() || vertices.size() != sentVertices) {
        gpu.SetVertices(vertices);
        sentVertices = vertices.size();
    } else if (changedFirst < changedEnd) {
        gpu.Update(changedFirst, std::span(vertices).subspan(changedFirst, changedEnd - changedFirst));
    }
    changedFirst = vertices.size();
    changedEnd = 0;
    if (indicesChanged) gpu.SetIndices(indices);
    indicesChanged = false;
}

/// Finds what an item overlaps without asking every other.
class MeshBuffer::Content::Grid {
public:
    explicit Grid(Content& content)
        : content(content) {
        for (auto& cell : content.cells) cell.clear();
        content.wide.clear();
        content.placed.clear();
        Vec2 low = {1e9f, 1e9f}, high = -low;
        for (const int number : content.order) {
            const Item& item = content.items[std::size_t(number)];
            if (item.indices.empty()) continue;
            low = {std::min(low.x, item.bounds.x), std::min(low.y, item.bounds.y)};
            high = {std::max(high.x, item.bounds.Max().x), std::max(high.y, item.bounds.Max().y)};
        }
        origin = low;
        cellSize = {std::max(1.f, (high.x - low.x) / GridSide), std::max(1.f, (high.y - low.y) / GridSide)};
    }

    /// The highest batch that the item covers something of: it may join that or a later one.
    std::size_t FindLowestBatch(const Item& item) const {
        std::size_t lowest = 0;
        const auto look = [&](const std::vector<int>& others) {
            for (const int number : others) {
                const Item& other = content.items[std::size_t(number)];
                if (other.batch > lowest && other.bounds.Overlaps(item.bounds)) lowest = other.batch;
            }
        };
        const Span span = Cover(item.bounds);
        if (span.IsWide()) {
            look(content.placed);
        } else {
            look(content.wide);
            span.Visit([&](int cell) { look(content.cells[std::size_t(cell)]); });
        }
        return lowest;
    }

    void Add(int number) {
        content.placed.push_back(number);
        const Span span = Cover(content.items[std::size_t(number)].bounds);
        if (span.IsWide()) {
            content.wide.push_back(number);
        } else {
            span.Visit([&](int cell) { content.cells[std::size_t(cell)].push_back(number); });
        }
    }

private:
    struct Span {
        int left, bottom, right, top;
        bool IsWide() const { return (right - left + 1) * (top - bottom + 1) > 64; }
        template <class F>
        void Visit(F&& visit) const {
            for (int y = bottom; y <= top; ++y) {
                for (int x = left; x <= right; ++x) visit(y * GridSide + x);
            }
        }
    };
    Span Cover(const Rect& bounds) const {
        // A slip in a layout may lead anywhere, even to what is no number.
        const auto cell = [](float place) { return int(std::fmin(std::fmax(place, 0.f), GridSide - 1.f)); };
        const Vec2 low = (bounds.Min() - origin) / cellSize, high = (bounds.Max() - origin) / cellSize;
        return {cell(low.x), cell(low.y), cell(high.x), cell(high.y)};
    }

    Content& content;
    Vec2 origin;
    Vec2 cellSize;
};

/// An item may join any earlier batch of its state that doesn't lie below something it covers.
void MeshBuffer::Content::Arrange() {
    Grid grid(*this);
    batchStates.clear();
    batchSizes.clear();
    for (const int number : order) {
        Item& item = items[std::size_t(number)];
        if (item.indices.empty()) continue;
        item.arrangedBounds = item.bounds;
        std::size_t batch = grid.FindLowestBatch(item);
        while (batch < batchStates.size() && batchStates[batch] != item.state) ++batch;
        if (batch == batchStates.size()) {
            batchStates.push_back(item.state);
            batchSizes.push_back(0);
        }
        item.batch = batch;
        batchSizes[batch] += item.indices.size();
        grid.Add(number);
    }

    batches.clear();
    std::size_t total = 0;
    for (std::size_t i = 0; i < batchStates.size(); ++i) {
        batches.push_back(
            {states[std::size_t(batchStates[i])].state, std::uint32_t(total), std::uint32_t(batchSizes[i])});
        total += std::exchange(batchSizes[i], total); // from here on where its next item goes
    }
    indices.resize(total);
    for (const int number : order) {
        const Item& item = items[std::size_t(number)];
        if (item.indices.empty()) continue;
        std::uint32_t* to = &indices[batchSizes[item.batch]];
        for (const std::uint32_t index : item.indices) *to++ = index + std::uint32_t(item.firstVertex);
        batchSizes[item.batch] += item.indices.size();
    }
    isArranged = indicesChanged = true;
}
