#include "engine/text/TextLines.h"

#include <algorithm>

std::span<float> TextLines::EdgesOf(const TextLine& line) {
    const size_t start = size_t(line.first + (&line - items.data())); // each line has one extra edge
    return {edges.data() + start, size_t(line.end - line.first) + 1};
}

std::span<const float> TextLines::EdgesOf(const TextLine& line) const {
    return const_cast<TextLines*>(this)->EdgesOf(line);
}

int TextLines::LineOf(int index) const {
    const auto next = std::upper_bound(items.begin(), items.end(), index,
                                       [](int at, const TextLine& line) { return at < line.first; });
    return std::max(0, int(next - items.begin()) - 1);
}

Rect TextLines::CaretAt(int index) const {
    const TextLine& line = items[size_t(LineOf(index))];
    const float x = EdgesOf(line)[size_t(std::clamp(index, line.first, line.end) - line.first)];
    return {x, line.bottom, 0, line.top - line.bottom};
}

const TextLine& TextLines::FindNearestLine(float y) const {
    const auto found =
        std::find_if(items.begin(), items.end(), [&](const TextLine& line) { return y > line.bottom; });
    return found == items.end() ? items.back() : *found;
}

int TextLines::IndexAt(Vec2 point) const {
    const TextLine& line = FindNearestLine(point.y);
    auto edges = EdgesOf(line);
    // A line's last edge is already the first position of the next line. At least one edge remains, because
    // in a text that can be edited, even a blank line contains its line break.
    if (&line != &items.back()) edges = edges.first(edges.size() - 1);
    auto nearest = std::lower_bound(edges.begin(), edges.end(), point.x);
    const bool isAtEnd = nearest == edges.end();
    const bool isBetween = !isAtEnd && nearest != edges.begin();
    const bool isPreviousNearer = isBetween && point.x - nearest[-1] < *nearest - point.x;
    if (isAtEnd || isPreviousNearer) --nearest;
    // All units of a character have the same edge, so take the first.
    return line.first + int(std::lower_bound(edges.begin(), edges.end(), *nearest) - edges.begin());
}

int TextLines::CharacterAt(Vec2 point) const {
    const TextLine& line = FindNearestLine(point.y);
    const auto edges = EdgesOf(line);
    if (point.y > line.top || point.y <= line.bottom || point.x < edges.front() || point.x >= edges.back())
        return -1;
    // The last edge that isn't to the right of the point belongs to the character there. All units of the
    // character have this edge, so take the first.
    const float left = *std::prev(std::upper_bound(edges.begin(), edges.end(), point.x));
    return line.first + int(std::lower_bound(edges.begin(), edges.end(), left) - edges.begin());
}

void TextLines::GetRangeRects(int first, int end, std::vector<Rect>& rects) const {
    rects.clear();
    for (const TextLine& line : items) {
        const int from = std::max(first, line.first);
        const int to = std::min(end, line.end);
        if (from >= to) continue;
        const auto edges = EdgesOf(line);
        const float left = edges[size_t(from - line.first)];
        const float right = edges[size_t(to - line.first)];
        rects.push_back({left, line.bottom, right - left, line.top - line.bottom});
    }
}
