#pragma once

#include "engine/core/Math.h"

#include <span>
#include <vector>

/// Positions count 16-bit units of the plain text. `end` is after the line's last unit, including
/// a line break.
struct TextLine {
    int first = 0;
    int end = 0;
    float x = 0;
    float width = 0; ///< without trailing blanks
    float top = 0;
    float baseline = 0;
    float bottom = 0;
    bool ellipsis = false; ///< whether it ends in "…" instead of the rest of the text
};

/// The lines that a TextLayout shows, at least one, and the positions of their characters: for carets,
/// selections and links.
class TextLines {
public:
    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }
    size_t size() const { return items.size(); }
    const TextLine& operator[](int index) const { return items[size_t(index)]; }

    /// The index of the line that contains the position.
    int LineOf(int index) const;
    /// A character's left edge, as a rectangle with the line's height and a width of 0. If `index` is the
    /// text's length, returns the end of the text.
    Rect CaretAt(int index) const;
    /// The caret position nearest to a point; never inside a character.
    int IndexAt(Vec2 point) const;
    /// The character at a point, or -1.
    int CharacterAt(Vec2 point) const;
    /// Sets `rects` to the areas of the characters from `first` up to but not including `end`, one per line.
    void GetRangeRects(int first, int end, std::vector<Rect>& rects) const;
    /// The left edges of a line's characters, followed by the right edge of the last one.
    std::span<const float> EdgesOf(const TextLine& line) const;

private:
    friend class TextLayout;

    std::span<float> EdgesOf(const TextLine& line);
    const TextLine& FindNearestLine(float y) const;

    std::vector<TextLine> items;
    std::vector<float> edges;
};
