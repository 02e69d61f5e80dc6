#pragma once

#include "engine/text/Markup.h"
#include "engine/text/ShapedText.h"

#include <span>

/// Breaks shaped paragraphs into lines, for one font size and one width. TextLayout uses it for measuring,
/// for trying out sizes, and for the lines that it shows.
class LineBreaker {
public:
    /// Lines may exceed the width by this factor. A box of the measured size therefore holds the text in
    /// spite of rounding errors.
    static constexpr float Tolerance = 1.0001f;

    struct Line {
        int first;
        int end;     ///< includes the line break if there is one
        float width; ///< without trailing blanks
        float size;  ///< the largest font size in the line
        bool endsParagraph;
    };

    /// If the width is 0, each paragraph is one line.
    LineBreaker(std::span<const TextParagraph> paragraphs, std::span<const Markup::Run> runs, float fontSize,
                float width);

    /// Finds the next line. Returns false after the last one; there is at least one.
    bool Next(Line& line);
    /// Whether a word had to be split because it was too long for a line.
    bool HasCutWord() const { return hasCutWord; }

private:
    float LargestSize(int first, int end) const;

    std::span<const TextParagraph> paragraphs;
    std::span<const Markup::Run> runs;
    float fontSize;
    float limit;
    size_t paragraph = 0;
    int start = 0; ///< start of the next line within its paragraph
    bool hasCutWord = false;
};
