/*
 * Cuts shaped paragraphs into lines greedily, one per call of Next. Unit widths are fractions of
 * the font size, so each is multiplied by the size of its run, and a paragraph can be measured at
 * other sizes without shaping it again. `paragraph` and `start` hold the position between calls,
 * so an object goes through its text once.
 */
#include "engine/text/LineBreaker.h"

#include "engine/text/RunCursor.h"

#include <algorithm>
#include <limits>

LineBreaker::LineBreaker(std::span<const TextParagraph> all, std::span<const Markup::Run> looks, float size,
                         float width)
    : paragraphs(all)
    , runs(looks)
    , fontSize(size)
    , limit(width > 0 ? width * Tolerance : std::numeric_limits<float>::infinity()) {}

float LineBreaker::LargestSize(int first, int end) const {
    RunCursor cursor(runs, first);
    // An empty paragraph still gets the size of the run at its position.
    float largest = SizeOf(cursor.Get(first), fontSize);
    while (cursor.End() < end) largest = std::max(largest, SizeOf(cursor.Get(cursor.End()), fontSize));
    return largest;
}

bool LineBreaker::Next(Line& line) {
    if (paragraph == paragraphs.size()) return false;
    const TextParagraph& text = paragraphs[paragraph];
    const auto& units = text.shaped->units;
    const int count = int(units.size());

    int breakAt = 0; // the last position at which the line may end
    float breakWidth = 0;
    float pen = 0;
    float width = 0;
    int at = start;
    RunCursor looks(runs, text.first + start);
    for (; at < count; ++at) {
        const ShapedText::Unit& unit = units[size_t(at)];
        pen += unit.width * SizeOf(looks.Get(text.first + at), fontSize);
        if (!unit.isBlank) { // blanks may stick out
            if (pen > limit && at > start && unit.isStart) break;
            width = pen;
        }
        if (unit.mayBreak) {
            breakAt = at + 1;
            breakWidth = width;
        }
    }
    const bool isWhole = at == count;
    if (!isWhole) {
        // For a width of 5 and "abc defg" with units of width 1, the pen passes the limit at "e".
        // The line then goes back to the break after the blank: `at` is 4 and `width` is 3,
        // without the blank.
        if (breakAt > start) {
            at = breakAt;
            width = breakWidth;
        } else {
            hasCutWord = true; // the first word is already too long
        }
    }

    line = {.first = text.first + start,
            .end = text.first + at,
            .width = width,
            .size = LargestSize(text.first + start, text.first + at),
            .endsParagraph = isWhole};
    start = at;
    if (isWhole) {
        start = 0;
        ++paragraph;
        const bool isFollowedByLineBreak = paragraph < paragraphs.size();
        if (isFollowedByLineBreak) line.end = paragraphs[paragraph].first; // includes the line break
    }
    return true;
}
