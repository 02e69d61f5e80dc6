#include "engine/text/TextLayout.h"

#include "engine/text/GlyphAtlas.h"
#include "engine/text/LineBreaker.h"
#include "engine/text/RunCursor.h"
#include "engine/text/ShapedText.h"
#include "engine/text/TextPainter.h"

#include <algorithm>
#include <cmath>

namespace {

/// The fraction of the spare space that goes before a line or above the text.
float ShareOf(TextAlign align) {
    return align == TextAlign::Center ? 0.5f : align == TextAlign::Right ? 1.f : 0.f;
}
float ShareOf(TextVerticalAlign vertical) {
    return float(vertical) / 2;
}

} // namespace

TextLayout::TextLayout() {
    Shape();
    Arrange({});
}
TextLayout::~TextLayout() = default;
TextLayout::TextLayout(TextLayout&&) noexcept = default;
TextLayout& TextLayout::operator=(TextLayout&&) noexcept = default;

const FontSet& TextLayout::Fonts() const {
    return style.fonts ? *style.fonts : FontSet::Named("");
}

void TextLayout::Set(std::string_view text, const TextStyle& wanted) {
    const bool isSameText = text == source && wanted.markup == style.markup && wanted.fonts == style.fonts &&
                            wanted.bold == style.bold && wanted.italic == style.italic &&
                            language == FontSet::Language();
    if (isSameText && wanted == style) return;
    style = wanted;
    if (!(style.pixelsPerUnit > 0)) style.pixelsPerUnit = 1; // the canvas has no size yet
    // The lines have to be arranged again.
    generation = -1;
    if (isSameText) return;
    source = text;
    Shape();
}

void TextLayout::Shape() {
    language = FontSet::Language();
    markup.Parse(source, style.markup);
    const std::u16string_view text = markup.Text();
    const auto runs = markup.Runs();
    static std::vector<ShapedText::FaceRun> faces;

    paragraphs.clear();
    size_t run = 0;
    for (size_t first = 0; first <= text.size();) {
        const size_t end = std::min(text.find(u'\n', first), text.size());
        // Find out which parts of the paragraph are bold or italic, starting with the run that it begins in.
        faces.clear();
        while (run + 1 < runs.size() && runs[run + 1].first <= int(first)) ++run;
        for (size_t i = run; i < runs.size() && (i == run || runs[i].first < int(end)); ++i) {
            const bool bold = style.bold || runs[i].bold;
            const bool italic = style.italic || runs[i].italic;
            if (!faces.empty() && faces.back().bold == bold && faces.back().italic == italic) continue;
            faces.push_back(
                {.first = std::max(0, runs[i].first - int(first)), .bold = bold, .italic = italic});
        }
        auto shaped = ShapedText::Get(Fonts(), text.substr(first, end - first), faces);
        paragraphs.push_back({.shaped = std::move(shaped), .first = int(first)});
        first = end + 1;
    }
}

TextLayout::Extent TextLayout::Measure(float fontSize, float width) const {
    const Font& font = Fonts().GetFont({.bold = style.bold, .italic = style.italic});
    LineBreaker breaker(paragraphs, markup.Runs(), fontSize, width);
    LineBreaker::Line line;
    Extent extent;
    float gap = 0;
    while (breaker.Next(line)) {
        const float height = line.size * (font.ascent + font.descent);
        extent.size.x = std::max(extent.size.x, line.width);
        extent.size.y += gap + height;
        gap = height * (style.lineSpacing - 1);
        ++extent.lines;
    }
    extent.cutsWords = breaker.HasCutWord();
    return extent;
}

Vec2 TextLayout::PreferredSize(float width) const {
    return Measure(style.size, width).size;
}

float TextLayout::BestSize() const {
    const auto fits = [&](float fontSize) {
        const float maxWidth = style.wrap ? box.x : 0; // 0 means unlimited
        const Extent extent = Measure(fontSize, maxWidth);
        return extent.size.x <= box.x * LineBreaker::Tolerance &&
               extent.size.y <= box.y * LineBreaker::Tolerance && !extent.cutsWords &&
               (style.maxLines == 0 || extent.lines <= style.maxLines);
    };
    // `good` and `tooBig` count pixels above the smallest size.
    const float step = 1 / style.pixelsPerUnit;
    int good = 0;
    int tooBig = std::max(0, int((style.maxSize - style.minSize) / step)) + 1;
    while (tooBig - good > 1) {
        const int middle = (good + tooBig) / 2;
        if (fits(style.minSize + float(middle) * step)) {
            good = middle;
        } else {
            tooBig = middle;
        }
    }
    return style.minSize + float(good) * step;
}

void TextLayout::Arrange(Vec2 room) {
    const int current = GlyphAtlas::Main().Generation();
    if (generation == current && room == box) return;
    generation = current;
    box = room;
    size = style.bestFit ? BestSize() : style.size;
    BreakLines();
    PlaceLines();
    if (style.alignByGeometry) AlignInk();
    PlaceSprites();
    TextPainter(*this).Paint(batches, usedBatches);
}

/// Finds the lines and their heights. The first line starts at 0.
void TextLayout::BreakLines() {
    const Font& font = Fonts().GetFont({.bold = style.bold, .italic = style.italic});
    // With best fit, a text without `wrap` shrinks first. At the smallest size, it is wrapped if it would end
    // in an ellipsis otherwise.
    const bool isSmallest = style.bestFit && size <= style.minSize;
    const bool wraps = style.wrap || (isSmallest && style.overflow == TextOverflow::Ellipsis);
    const float maxWidth = wraps ? box.x : 0; // 0 means unlimited
    LineBreaker breaker(paragraphs, markup.Runs(), size, maxWidth);
    LineBreaker::Line next;
    lines.items.clear();
    cut = false;
    float top = 0; // y points up, so the lines go below 0 until PlaceLines moves them
    while (breaker.Next(next)) {
        const float bottom = top - next.size * (font.ascent + font.descent);
        const float height = -bottom; // from the top of the first line
        const bool isBelow =
            style.overflow != TextOverflow::Overflow && height > box.y * LineBreaker::Tolerance;
        const bool isFirst = lines.items.empty(); // it's always shown
        if (!isFirst && (isBelow || int(lines.size()) == style.maxLines)) {
            cut = true;
            break;
        }
        lines.items.push_back({.first = next.first,
                               .end = next.end,
                               .width = next.width,
                               .top = top,
                               .baseline = top - next.size * font.ascent,
                               .bottom = bottom});
        top += (bottom - top) * style.lineSpacing;
    }
    if (style.overflow != TextOverflow::Ellipsis) return;
    if (cut) AddEllipsis(lines.items.back());
    for (TextLine& line : lines.items) {
        if (line.width > box.x * LineBreaker::Tolerance && !line.ellipsis) AddEllipsis(line);
    }
}

const ShapedText& TextLayout::GetEllipsis() const {
    const ShapedText::FaceRun face = {.first = 0, .bold = style.bold, .italic = style.italic};
    return *ShapedText::Get(Fonts(), u"…", {&face, 1});
}

/// Shortens a line so that "…" fits at its end.
void TextLayout::AddEllipsis(TextLine& line) {
    const TextParagraph& text = ParagraphOf(line.first);
    const int end = std::min(line.end, text.End());
    const float dotsWidth = GetEllipsis().units[0].width;
    float pen = 0;
    line.end = line.first;
    line.width = 0;
    for (int at = line.first; at < end; ++at) {
        const ShapedText::Unit& unit = text.shaped->units[size_t(at - text.first)];
        const float fontSize = SizeOf(RunOf(at), size);
        pen += unit.width * fontSize;
        if (pen + dotsWidth * fontSize > box.x * LineBreaker::Tolerance && unit.isStart) break;
        if (unit.isBlank) continue;
        line.end = at + 1;
        line.width = pen;
    }
    const int lastShown = std::max(line.first, line.end - 1);
    line.width += dotsWidth * SizeOf(RunOf(lastShown), size);
    line.ellipsis = true;
    cut = true;
}

void TextLayout::PlaceLines() {
    const float textHeight = -lines.items.back().bottom; // the first line starts at 0
    const float up = box.y - (box.y - textHeight) * ShareOf(style.vertical);
    lines.edges.resize(markup.Text().size() + lines.size()); // each line also has an edge at its end
    for (TextLine& line : lines.items) {
        line.top += up;
        line.baseline += up;
        line.bottom += up;
        PlaceCharacters(line);
    }
}

TextLayout::Gaps TextLayout::FindGaps(const TextLine& line, const TextParagraph& text) const {
    const auto unitAt = [&](int at) -> const ShapedText::Unit& {
        return text.shaped->units[size_t(at - text.first)];
    };
    int end = std::min(line.end, text.End());
    while (end > line.first && unitAt(end - 1).isBlank) --end;
    --end; // nothing is added behind the last visible character
    int count = 0;
    for (int at = line.first; at < end; ++at) {
        if (unitAt(at).mayBreak) ++count;
    }
    const float extraWidth = count > 0 ? std::max(0.f, box.x - line.width) / float(count) : 0;
    return {.extraWidth = extraWidth, .end = end};
}

void TextLayout::PlaceCharacters(TextLine& line) {
    const TextParagraph& text = ParagraphOf(line.first);
    const int end = std::min(line.end, text.End());
    RunCursor looks(markup.Runs(), line.first);
    const TextAlign align = looks.Get(line.first).align.value_or(style.align);

    // A justified line is widened where it could have been broken, unless it ends a paragraph.
    const bool isJustified = align == TextAlign::Justified && end < text.End() && !line.ellipsis;
    const Gaps gaps = isJustified ? FindGaps(line, text) : Gaps();
    if (gaps.extraWidth > 0) line.width = box.x;

    line.x = (box.x - line.width) * ShareOf(align);
    const auto lefts = lines.EdgesOf(line);
    float pen = line.x;
    for (int at = line.first; at < end; ++at) {
        const ShapedText::Unit& unit = text.shaped->units[size_t(at - text.first)];
        const size_t index = size_t(at - line.first);
        lefts[index] = unit.isStart || index == 0 ? pen : lefts[index - 1];
        pen += unit.width * SizeOf(looks.Get(at), size);
        if (unit.mayBreak && at < gaps.end) pen += gaps.extraWidth;
    }
    std::fill(lefts.begin() + (end - line.first), lefts.end(), pen);
}

/// Moves the lines so that their painted area is aligned, without the empty space that fonts
/// add around letters.
void TextLayout::AlignInk() {
    const TextPainter painter(*this);
    // How far the ink has to move to be aligned within `length`: at its start if `share` is 0, and at its end
    // if it is 1. Vertically, the start is the top. As y increases upwards, lengths are then negative.
    const auto shift = [](float from, float length, float inkFrom, float inkLength, float share) {
        return from + length * share - inkFrom - inkLength * share;
    };
    const Rect first = painter.InkOf(lines.items.front());
    const Rect last = painter.InkOf(lines.items.back());
    const float top = lines.items.front().top;
    const float inkTop = first.y + first.height;
    const float length = lines.items.back().bottom - top;
    const float inkLength = last.y - inkTop;
    const float up = shift(top, length, inkTop, inkLength, ShareOf(style.vertical));
    for (TextLine& line : lines.items) {
        const Rect ink = painter.InkOf(line);
        const TextAlign align = RunOf(line.first).align.value_or(style.align);
        const float right = shift(line.x, line.width, ink.x, ink.width, ShareOf(align));
        line.x += right;
        for (float& edge : lines.EdgesOf(line)) edge += right;
        line.top += up;
        line.baseline += up;
        line.bottom += up;
    }
}

void TextLayout::PlaceSprites() {
    sprites.clear();
    for (const Markup::Run& look : markup.Runs()) {
        const TextLine& line = lines[lines.LineOf(look.first)];
        if (look.sprite < 0 || look.first >= line.end) continue;
        const float side = SizeOf(look, size);
        // The picture's middle is level with that of capital letters.
        const Rect place = {lines.CaretAt(look.first).x, line.baseline - 0.15f * side, side, side};
        const Color color = {1, 1, 1, look.alpha.value_or(1) * style.color.a};
        sprites.push_back({.name = markup.Sprites()[size_t(look.sprite)], .place = place, .color = color});
    }
}

const TextParagraph& TextLayout::ParagraphOf(int index) const {
    return *std::prev(std::upper_bound(paragraphs.begin(), paragraphs.end(), index,
                                       [](int at, const TextParagraph& text) { return at < text.first; }));
}

const Markup::Run& TextLayout::RunOf(int index) const {
    return RunCursor(markup.Runs(), index).Get(index);
}

std::string_view TextLayout::LinkAt(Vec2 point) const {
    const int index = lines.CharacterAt(point);
    const int link = index < 0 ? -1 : RunOf(index).link;
    return link < 0 ? std::string_view() : markup.Links()[size_t(link)];
}
