/*
 * Checks the parser that turns text with tags into plain text and a list of styled runs. Describe
 * writes the runs as one string, each style in brackets before its text, so a case is just a
 * source and its expected description. The last test feeds long and malformed input and looks only
 * at the time it takes.
 */
#include "engine/text/Markup.h"
#include "engine/text/Utf16.h"

#include <fmt/core.h>
#include <gtest/gtest.h>

#include <chrono>

namespace {

/// Writes each run as its style in brackets, followed by its text.
std::string Describe(std::string_view source, bool tags = true) {
    Markup markup;
    markup.Parse(source, tags);
    std::string result;
    const auto runs = markup.Runs();
    for (size_t i = 0; i < runs.size(); ++i) {
        const Markup::Run& run = runs[i];
        // A run stores only its start. It ends where the next one begins, and the last at the end
        // of the text. Positions count UTF-16 units, so the text is cut first and converted to
        // UTF-8 afterwards.
        const size_t end = i + 1 < runs.size() ? size_t(runs[i + 1].first) : markup.Text().size();
        result += '[';
        if (run.bold) result += 'b';
        if (run.italic) result += 'i';
        if (run.underline) result += 'u';
        // An absolute size and a factor are separate: "24" stands for the first and "x0.5" for the
        // second, which comes from 50%.
        if (run.size > 0) result += fmt::format("{}", run.size);
        if (run.scale != 1) result += fmt::format("x{:.2}", run.scale);
        if (run.color) {
            const Color c = *run.color;
            // Channels range from 0 to 1. Adding 0.5 before cutting rounds them, so 0x57 can't
            // turn into 0x56.
            result += fmt::format("#{:02x}{:02x}{:02x}{:02x}", int(c.r * 255 + 0.5f), int(c.g * 255 + 0.5f),
                                  int(c.b * 255 + 0.5f), int(c.a * 255 + 0.5f));
        }
        if (run.alpha) result += fmt::format("a{:.1f}", *run.alpha);
        if (run.align) result += fmt::format("|{}", int(*run.align));
        // Links and sprites are indices into lists of the markup, and a negative one means none.
        if (run.link >= 0) result += "->" + markup.Links()[size_t(run.link)];
        if (run.sprite >= 0) result += "@" + markup.Sprites()[size_t(run.sprite)];
        result += ']';
        result += Utf16::ToUtf8(
            std::u16string_view(markup.Text()).substr(size_t(run.first), end - size_t(run.first)));
    }
    return result;
}

TEST(Markup, ReadsTags) {
    // Closing a tag returns to the style around it: c gets the outer colour back after the inner
    // one ends. Overlapping tags end separately, and a closing tag without an opening one
    // vanishes. In short colours each digit is doubled, so 0f08 becomes 00ff0088. A sprite puts
    // the placeholder U+FFFC into the text as a run of its own, which is why an empty run can
    // follow it.
    const std::pair<const char*, const char*> cases[] = {
        {"plain", "[]plain"},
        {"for <color=yellow>{d}</color>!", "[]for [#ffeb04ff]{d}[]!"},
        {"<color=\"#57D026\">a<#0f08>b</color>c", "[#57d026ff]a[#00ff0088]b[#57d026ff]c"},
        {"<size=24>a<size=\"50%\">b", "[24]a[x0.5]b"},
        {"<b>a<i>b</b>c</i>d", "[b]a[bi]b[i]c[]d"}, // overlapping
        {"<B><u>a</U>b", "[bu]a[b]b"},
        {"a<br>b", "[]a\nb"},
        {"<alpha=#80>a<align=center>b", "[a0.5]a[a0.5|1]b"},
        {"<link=\"Shop(1, 2)\">go</link>.", "[->Shop(1, 2)]go[]."},
        {"x<sprite name=\"coin\">y<sprite=3>", "[]x[@coin]\uFFFC[]y[@3]\uFFFC[]"},
        {"a</color>b", "[]ab"},
        // These aren't tags, so they stay text:
        {"3 < 5 > 4 <3", "[]3 < 5 > 4 <3"},
        {"<name> <color=nocolor> <size=big> <size=-1> <b=1> <b=> <#12> <link>",
         "[]<name> <color=nocolor> <size=big> "
         "<size=-1> <b=1> <b=> <#12> <link>"},
        {"<<b>x", "[]<[b]x"},
        {"open <b", "[]open <b"},
    };
    for (const auto& [source, expected] : cases) EXPECT_EQ(Describe(source), expected) << source;
    // With tags switched off, even valid ones stay text.
    EXPECT_EQ(Describe("<b>a</b>", false), "[]<b>a</b>");
}

TEST(Markup, ParsesAnythingInLinearTime) {
    const auto start = std::chrono::steady_clock::now();
    // Each piece is repeated to at least 500,000 bytes. Searching to the end for each "<" that is
    // never closed would take about 10^11 steps, and "<b>" leaves some 167,000 tags open.
    // "\xF0\x9F" is the start of a character that never ends, so invalid UTF-8 must be survived as
    // well.
    for (const std::string_view piece :
         {"<", "<b>", "</b>", "<color=", "<b><i></b>", "\xF0\x9F", "<size=1>x", "<\">"}) {
        std::string source;
        while (source.size() < 500'000) source += piece;
        Markup markup;
        markup.Parse(source, true);
    }
    // The limit is for all the pieces together. It is generous enough for slow machines, but not
    // for quadratic time.
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(10));
}

} // namespace
