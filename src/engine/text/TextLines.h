#pragma once

#include "engine/core/Math.h"

#include <span>
#include <vector>

/// Positions are 16-bit units of the plain text; `end` is behind the line's last one, a line break included.
struct TextLine {
    int first = 0;
    int end = 0;
    float x = 0;
    float width = 0; ///< without the blanks at the end
    float top = 0;
    float baseline = 0;
    float bottom = 0;
    bool ellipsis = false; ///< it ends in "…" instead of what would follow
};

/// The lines that a TextLayout shows, at least one, and where each character stands in them: for carets,
/// selections and links.
class TextLines {
public:
    auto begin() const { return lines.begin(); }
    auto end() const { return lines.end(); }
    size_t size() const { return lines.size(); }
    const TextLine& operator[](int index) const { return lines[size_t(index)]; }

    /// The number of the line that holds the position.
    int LineOf(int index) const;
    /// The left edge of a character, as high as its line and without width. The text's length gives its end.
    Rect CaretAt(int index) const;
    /// The caret position nearest to a point, never inside a character.
    int IndexAt(Vec2 point) const;
    /// The character under a point, or -1.
    int CharacterAt(Vec2 point) const;
    /// Rectangles that cover the characters from `first` to before `end`, one a line.
    void GetRangeRects(int first, int end, std::vector<Rect>& rects) const;
    /// The left edges of a line's characters, and behind them the right edge of the last.
    std::span<const float> EdgesOf(const TextLine& line) const;

private:
    friend class TextLayout;

    std::span<float> EdgesOf(const TextLine& line);
    const TextLine& FindNearestLine(float y) const;

    std::vector<TextLine> lines;
    std::vector<float> edges;
};
