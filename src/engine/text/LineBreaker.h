#pragma once

#include "engine/text/Markup.h"
#include "engine/text/ShapedText.h"

#include <span>

/// Breaks shaped paragraphs into lines for one font size and one width. TextLayout runs it for measuring, for
/// trying sizes and for the lines that it shows.
class LineBreaker {
public:
    /// A box that was made to measure must hold its text in spite of rounding.
    static constexpr float Tolerance = 1.0001f;

    struct Line {
        int first;
        int end;     ///< behind a line break, if that ends the line
        float width; ///< without the blanks at the end
        float size;  ///< the largest font size on it
        bool endsParagraph;
    };

    /// With a width of 0, only paragraphs make lines.
    LineBreaker(std::span<const TextParagraph> paragraphs, std::span<const Markup::Run> runs, float fontSize,
                float width);

    /// The next line; false behind the last one. There is always a first.
    bool Next(Line& line);
    /// Whether a word had to be cut because no line could hold it.
    bool HasCutWord() const { return hasCutWord; }

private:
    float LargestSize(int first, int end) const;

    std::span<const TextParagraph> paragraphs;
    std::span<const Markup::Run> runs;
    float fontSize;
    float limit;
    size_t paragraph = 0;
    int start = 0; ///< of the next line, in its paragraph
    bool hasCutWord = false;
};
