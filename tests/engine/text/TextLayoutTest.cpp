/*
 * Checks how text is broken into lines, sized, aligned, hit-tested and turned into quads. A layout
 * is used in a fixed order: Set takes the text and style, Arrange fits them into a box, and then
 * lines, batches, sprites and links can be read, while PreferredSize also works right after Set.
 * Expected widths are measured with WidthOf rather than written down, so those checks don't hang
 * on the metrics of a font. The last test fills and restarts the glyph atlas that the layouts draw
 * from.
 */
#include "engine/text/TextLayout.h"

#include "Allocations.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/Utf16.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

// The style's wrapping and overflow only take effect against this box. An empty box will do where
// just PreferredSize is wanted.
TextLayout Arrange(std::string_view text, const TextStyle& style, Vec2 box) {
    TextLayout layout;
    layout.Set(text, style);
    layout.Arrange(box);
    return layout;
}

// Measures without a width limit, so the text isn't wrapped.
float WidthOf(std::string_view text, const TextStyle& style = {}) {
    TextLayout layout;
    layout.Set(text, style);
    return layout.PreferredSize().x;
}

// A line's range is in UTF-16 units, excludes its end, and includes the trailing blank or line
// break. The ellipsis is only a flag on the line and not part of the text, so it is added here to
// make cuts visible.
std::vector<std::string> LinesOf(const TextLayout& layout) {
    std::vector<std::string> result;
    for (const TextLine& line : layout.Lines()) {
        const auto text =
            std::u16string_view(layout.Text()).substr(size_t(line.first), size_t(line.end - line.first));
        result.push_back(Utf16::ToUtf8(text) + (line.ellipsis ? "…" : ""));
    }
    return result;
}

size_t QuadCount(const TextLayout& layout) {
    size_t count = 0;
    for (const TextBatch& batch : layout.Batches()) count += batch.quads.size();
    return count;
}

TEST(TextLayout, BreaksLinesWhereTheLanguageAllows) {
    // The spare unit absorbs rounding. The blank behind "two" stays on the first line although it
    // doesn't fit: trailing blanks don't count towards the width.
    const float width = WidthOf("one two") + 1;
    EXPECT_THAT(LinesOf(Arrange("one two three\n\nfour", {}, {width, 99})),
                ElementsAre("one two ", "three\n", "\n", "four"));
    // The long word first moves to a line of its own and is cut between letters only because it
    // doesn't fit there either.
    EXPECT_THAT(LinesOf(Arrange("a Donaudampfschiff", {}, {WidthOf("Donaud") + 0.1f, 99})),
                ElementsAre("a ", "Donaud", "ampfsc", "hiff"));
    // No line begins with a closing punctuation mark.
    EXPECT_THAT(LinesOf(Arrange("你好世界。再见", {}, {WidthOf("你好世界"), 99})),
                ElementsAre("你好世", "界。再见"));
    EXPECT_THAT(LinesOf(Arrange("one two three", {.wrap = false}, {width, 99})),
                ElementsAre("one two three"));
}

TEST(TextLayout, FitsItsPreferredSize) {
    for (const float size : {9.f, 14.f, 23.7f}) {
        // With an ellipsis, a preferred size that is even slightly too small shows up as a cut.
        // The odd font size makes rounding errors likely.
        const TextStyle style = {.size = size, .overflow = TextOverflow::Ellipsis};
        TextLayout layout;
        layout.Set("Điều khoản <b>và</b> 利用規約, WAVE", style);
        const Vec2 wanted = layout.PreferredSize();
        layout.Arrange(wanted);
        EXPECT_EQ(layout.Lines().size(), 1u);
        EXPECT_FALSE(layout.IsCut());
        const float narrow = wanted.x / 3;
        // The height has to be asked for with the same width, since it depends on how the text
        // wraps.
        layout.Arrange({narrow, layout.PreferredSize(narrow).y});
        EXPECT_GT(layout.Lines().size(), 2u);
        EXPECT_FALSE(layout.IsCut());
    }
}

TEST(TextLayout, CutsWhatDoesntFit) {
    // The height of a single line, used below as a box with room for just one.
    const float line = Arrange("x", {}, {}).PreferredSize().y;
    const float width = WidthOf("one two") + 1;
    TextStyle style = {.overflow = TextOverflow::Truncate};
    EXPECT_THAT(LinesOf(Arrange("one two three four", style, {width, line})), ElementsAre("one two "));
    EXPECT_THAT(LinesOf(Arrange("one two three four", style, {width, 1})), ElementsAre("one two "))
        << "the first line is always shown";

    style.overflow = TextOverflow::Ellipsis;
    const TextLayout cut = Arrange("one two three four", style, {width, line});
    EXPECT_TRUE(cut.IsCut());
    EXPECT_LE(cut.Lines()[0].width, width);
    // The ellipsis needs room within the same width, so letters of "two" give way. How many
    // depends on the font, hence only the beginning is compared.
    EXPECT_THAT(LinesOf(cut), ElementsAre(testing::StartsWith("one t")));
    EXPECT_TRUE(cut.Lines()[0].ellipsis);

    style = {.wrap = false, .overflow = TextOverflow::Ellipsis};
    // Without wrapping, each paragraph is cut on its own: the first gets an ellipsis and the
    // second fits as it is.
    EXPECT_THAT(LinesOf(Arrange("12345678\n1", style, {WidthOf("123…") + 0.1f, 99})),
                ElementsAre("123…", "1"));
    EXPECT_THAT(LinesOf(Arrange("a\nb\nc", {.maxLines = 2}, {99, 99})), ElementsAre("a\n", "b\n"));
}

TEST(TextLayout, FindsTheBestSize) {
    const TextStyle style = {.bestFit = true, .minSize = 10, .maxSize = 40};
    // The search stays within its limits: 40 although the box has room for more, and 10 although
    // even that doesn't fit.
    EXPECT_EQ(Arrange("Go", style, {500, 500}).Size(), 40);
    EXPECT_EQ(Arrange("Go on and on and on", style, {20, 10}).Size(), 10);

    const TextLayout layout = Arrange("Victory is near", style, {100, 60});
    TextStyle larger = {.size = layout.Size() + 1};
    EXPECT_LE(WidthOf("Victory", {.size = layout.Size()}), 100) << "no word is cut to make it fit";
    TextLayout next;
    next.Set("Victory is near", larger);
    // The size found is the largest possible one: a unit more makes the text too high or its
    // longest word too wide.
    EXPECT_TRUE(next.PreferredSize(100).y > 60 || WidthOf("Victory", larger) > 100);
}

TEST(TextLayout, AlignsLines) {
    const Vec2 box = {200, 100};
    const float width = WidthOf("abc");
    for (const auto& [align, left] : {std::pair(TextAlign::Left, 0.f),
                                      {TextAlign::Center, (200 - width) / 2},
                                      {TextAlign::Right, 200 - width}}) {
        // The blank behind "abc" is left out of the alignment. If it counted, the centered and
        // right-aligned lines would begin too far left.
        EXPECT_NEAR(Arrange("abc ", {.align = align}, box).Lines()[0].x, left, 0.01f);
    }
    const TextLine top = Arrange("abc", {}, box).Lines()[0];
    const TextLine bottom = Arrange("abc", {.vertical = TextVerticalAlign::Bottom}, box).Lines()[0];
    EXPECT_FLOAT_EQ(top.top, 100);
    EXPECT_NEAR(bottom.bottom, 0, 0.001f);

    // 9 units too wide for "one two three", which justifying has to spread over its two blanks.
    // "four" needs more than that and wraps.
    const float column = WidthOf("one two three") + 9;
    const TextLayout justified = Arrange("one two three four", {.align = TextAlign::Justified}, {column, 99});
    // Character 12 is the last e of "three". Its right edge must meet the column's edge, without
    // the blank behind it.
    EXPECT_FLOAT_EQ(justified.Lines().CaretAt(12).x + WidthOf("e"), column);
    EXPECT_FLOAT_EQ(justified.Lines()[1].width, WidthOf("four")) << "the last line isn't justified";

    const TextLayout byInk =
        Arrange(".", {.vertical = TextVerticalAlign::Middle, .alignByGeometry = true}, box);
    // Centers the visible dot. Centering the line's height would leave it lower, as a dot sits on
    // the baseline.
    EXPECT_NEAR(byInk.Batches()[0].quads[0].place.Center().y, 50, 1);
}

TEST(TextLayout, CountsPositionsInUtf16Units) {
    // A surrogate pair, a letter with a combining accent, a family of three, and a flag.
    const TextLayout layout = Arrange("a👍e\u0301👨‍👩‍👧🇻🇳b", {.size = 20}, {500, 50});
    ASSERT_EQ(layout.Text().size(), 1u + 2 + 2 + 8 + 4 + 1);
    std::vector<int> starts;
    // Scans the line in steps of half a unit and notes each new caret position, so a stop inside a
    // character would show up as an extra number.
    for (float x = 0; x < 200; x += 0.5f) {
        const int index = layout.Lines().IndexAt({x, 40});
        if (starts.empty() || starts.back() != index) starts.push_back(index);
    }
    EXPECT_THAT(starts, ElementsAre(0, 1, 3, 5, 13, 17, 18)) << "never inside a character";
    // An index inside a surrogate pair has the caret position of the pair's start.
    EXPECT_EQ(layout.Lines().CaretAt(1).x, layout.Lines().CaretAt(2).x);
    for (const int start : starts) {
        if (start == 18) continue;
        // CharacterAt gives the character under a point, while IndexAt gives the nearest caret
        // position. Index 18 is the end of the text, with no character to hit.
        EXPECT_EQ(layout.Lines().CharacterAt({layout.Lines().CaretAt(start).x + 1, 40}), start);
    }
    // Neither the space right of the text nor the space below the line belongs to a character.
    EXPECT_EQ(layout.Lines().CharacterAt({499, 40}), -1);
    EXPECT_EQ(layout.Lines().CharacterAt({1, 1}), -1);
}

TEST(TextLayout, PutsTheCaretOnTheRightLine) {
    const TextLayout layout = Arrange("one two three\n", {}, {WidthOf("one two") + 1, 99});
    ASSERT_EQ(layout.Lines().size(), 3u);
    EXPECT_EQ(layout.Lines().LineOf(7), 0);
    EXPECT_EQ(layout.Lines().LineOf(8), 1);
    EXPECT_EQ(layout.Lines().LineOf(14), 2) << "behind the line break";
    EXPECT_EQ(layout.Lines().IndexAt({90, 98}), 7) << "right of a broken line, before its blank";
    // A point outside the box still finds a position: the nearest line is the empty last one,
    // which begins at 14.
    EXPECT_EQ(layout.Lines().IndexAt({-5, -50}), 14);
    std::vector<Rect> rects;
    // The range covers "two " on the first line and "th" on the second, so it needs a rectangle on
    // each.
    layout.Lines().GetRangeRects(4, 10, rects);
    ASSERT_EQ(rects.size(), 2u);
    EXPECT_EQ(rects[0].x, layout.Lines().CaretAt(4).x);
    EXPECT_EQ(rects[1].x, 0);
}

TEST(TextLayout, ShowsMarkup) {
    const TextLayout layout =
        Arrange("ab<link=\"Shop()\"><u><#ff0000>cd</color></u></link><sprite name=\"coin\">e", {}, {200, 20});
    // A point slightly right of the character's left edge, at a height inside the only line.
    const auto middleOf = [&](int index) { return Vec2{layout.Lines().CaretAt(index).x + 2, 12}; };
    EXPECT_EQ(layout.LinkAt(middleOf(1)), "");
    EXPECT_EQ(layout.LinkAt(middleOf(2)), "Shop()");
    EXPECT_EQ(layout.LinkAt(middleOf(4)), "");
    ASSERT_EQ(layout.Sprites().size(), 1u);
    EXPECT_EQ(layout.Sprites()[0].name, "coin");
    // The sprite takes one index in the text, 4, and has a width like a letter. It adds no quad,
    // as the count below shows.
    EXPECT_FLOAT_EQ(layout.Lines().CaretAt(5).x - layout.Lines().CaretAt(4).x, 14);
    EXPECT_EQ(QuadCount(layout), 5u + 1) << "five letters and an underline";
    const Color red = {1, 0, 0, 1};
    // The letters c and d and their underline, which takes the color of the text above it.
    EXPECT_EQ(std::ranges::count(layout.Batches()[0].quads, red, &TextQuad::color), 3);
}

TEST(TextLayout, MeasuresTheSameAtAnyScale) {
    const auto measure = [](float scale, float pixelsPerUnit) {
        const Vec2 size =
            Arrange("Hello <size=50%>world</size>", {.size = 16 * scale, .pixelsPerUnit = pixelsPerUnit}, {})
                .PreferredSize();
        return size / scale;
    };
    // The pixel density may change how glyphs are drawn but not their measures, so the sizes must
    // be exactly equal.
    EXPECT_EQ(measure(1, 1), measure(1, 2.5f));
    // A size of 0.25 units at 64 pixels per unit gives the same 16 pixels as size 16 at one pixel
    // per unit.
    EXPECT_NEAR(measure(1, 1).x, measure(1 / 64.f, 64).x, 0.01f);
}

TEST(TextLayout, DoesntAllocateOnceGrown) {
    TextLayout layout;
    const auto show = [&](std::string_view text, float width) {
        layout.Set(text, {.size = 18});
        layout.Arrange({width, 50});
    };
    const auto showBoth = [&] {
        show("Ends in: <color=#00FFE0>2 days and 4 hours</color>", 100);
        show("A longer text that takes more than one line, with 中文", 120);
    };
    // The first pass lets the buffers grow to what both texts need. The second alternates between
    // the same two texts and must get by with that memory.
    showBoth();
    const size_t before = allocations;
    // Proves that allocations are being counted, without which the comparison below would hold for
    // nothing.
    ASSERT_GT(before, 0u);
    showBoth();
    EXPECT_EQ(allocations, before);
}

TEST(TextLayout, SurvivesHostileText) {
    std::string accents = "a";
    while (accents.size() < 100'000) accents += "\u0301";
    std::string mixed;
    // Takes every 112th code point from 16 up through all of Unicode, which includes numbers in
    // the surrogate range.
    for (int i = 1; i < 0x11000; i += 7) {
        std::u16string units;
        Utf16::Append(units, char32_t(i * 16 % 0x110000));
        mixed += Utf16::ToUtf8(units);
    }
    const std::string breaks(50'000, '\n');
    const std::string word(50'000, 'x');
    for (const std::string& text : {accents, mixed, breaks, word, std::string("\xFF\xC0\x80\xED\xA0\x80"),
                                    std::string("🇻🇻🇻\uFFFF\uFFFC\u202E\0x", 24)}) {
        const TextLayout layout = Arrange(text, {.overflow = TextOverflow::Ellipsis}, {100, 100});
        EXPECT_GE(layout.Lines().size(), 1u);
    }
    // Only returning at all is tested here, with sizes of zero, a huge size, limits in the wrong
    // order, and boxes that are empty or negative.
    for (const TextStyle& style :
         {TextStyle{.size = 0}, TextStyle{.size = 5000}, TextStyle{.pixelsPerUnit = 0},
          TextStyle{.bestFit = true, .minSize = 9, .maxSize = 1}}) {
        Arrange("text", style, {0, 0});
        Arrange("text", style, {-5, -5});
    }
}

TEST(TextLayout, ReloadsGlyphsAfterTheAtlasRestarts) {
    TextLayout layout = Arrange("abc", {.size = 20}, {100, 50});
    GlyphAtlas& atlas = GlyphAtlas::Main();
    const int generation = atlas.Generation();
    // Each round raises the density by a hundredth, from 200 pixels per glyph to 202 and so on, so
    // the same characters need new room in the atlas until it has more than three pages.
    for (int size = 100; atlas.PageCount() <= 3; ++size) {
        Arrange("大きな文字がページを埋める", {.size = 200, .pixelsPerUnit = float(size) / 100}, {9999, 300});
    }
    EXPECT_EQ(atlas.Generation(), generation) << "it only restarts between frames";
    atlas.RestartIfFull();
    EXPECT_NE(atlas.Generation(), generation);
    // Text, style and box are unchanged, so the layout has to notice the new generation by itself.
    // Its old texture coordinates would point at places that now belong to other glyphs.
    layout.Arrange({100, 50});
    ASSERT_EQ(QuadCount(layout), 3u);
    const Vec2 corner = layout.Batches()[0].quads[0].uvMax;
    EXPECT_LT(corner.x, 0.05f) << "its glyphs are among the first on the new pages";
}

} // namespace
