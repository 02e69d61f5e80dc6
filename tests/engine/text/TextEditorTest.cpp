/*
 * Drives a TextEditor through typing, moving, selecting, deleting and composing, and compares its
 * text and caret along the way. Positions count UTF-16 units, so the emoji here takes 2 and the
 * flag 4. Each test makes its own editor, but within a test the steps build on each other: text,
 * selection and rules carry over, so a step added in the middle shifts what the later lines
 * expect.
 */
#include "engine/text/TextEditor.h"
#include "engine/text/TextLayout.h"

#include <gtest/gtest.h>

namespace {

using Step = TextEditor::Step;
using ContentType = InputRules::ContentType;

/// Returns the text with "|" at the caret and "[" at the other end of the selection.
std::string Show(const TextEditor& editor) {
    std::string text = editor.Text(); // these tests only show one-byte characters
    const auto mark = [&](int at, char sign) { text.insert(size_t(at), 1, sign); };
    if (!editor.HasSelection()) {
        mark(editor.Focus(), '|');
    } else if (editor.Focus() > editor.Anchor()) {
        // The mark further back goes in first, because an insertion shifts everything behind it.
        // With the anchor at 4 and the focus at 7, putting "[" in first would leave the caret one
        // place too early.
        mark(editor.Focus(), '|');
        mark(editor.Anchor(), '[');
    } else {
        mark(editor.Anchor(), '[');
        mark(editor.Focus(), '|');
    }
    return text;
}

TEST(TextEditor, MovesSelectsAndDeletes) {
    TextEditor editor;
    EXPECT_TRUE(editor.Insert("one two, three"));
    editor.Move(Step::WordLeft);
    EXPECT_EQ(Show(editor), "one two, |three");
    // The comma is a stop of its own: this goes from 9 to 7, and the next step selects from there
    // back to 4.
    editor.Move(Step::WordLeft);
    editor.Move(Step::WordLeft, true);
    EXPECT_EQ(Show(editor), "one |two[, three");
    editor.Move(Step::Right);
    EXPECT_EQ(Show(editor), "one two|, three") << "Right moves to the end of the selection";
    editor.SelectWord(5);
    EXPECT_EQ(editor.SelectedText(), "two");
    EXPECT_TRUE(editor.Insert("2"));
    EXPECT_EQ(Show(editor), "one 2|, three");
    EXPECT_TRUE(editor.Delete(Step::Left));
    // The caret is behind "one " now, and the word goes together with its blank.
    EXPECT_TRUE(editor.Delete(Step::WordLeft));
    EXPECT_EQ(Show(editor), "|, three");
    EXPECT_FALSE(editor.Delete(Step::Left));
    editor.SelectAll();
    EXPECT_TRUE(editor.Delete(Step::Right));
    EXPECT_EQ(Show(editor), "|");
    // Positions outside the text are clamped, here both to 0 because the text is empty.
    editor.Select(5, -2);
    EXPECT_EQ(Show(editor), "|");
}

TEST(TextEditor, NeverSplitsACharacter) {
    TextEditor editor;
    editor.Insert("a👍e\u0301🇻🇳");
    EXPECT_EQ(editor.Focus(), 9);
    // Both ends lie inside a character: 2 in the emoji (1 to 3) and 4 in the accented e (3 to 5).
    // Each moves back to the start of its character, which selects 1 to 3.
    editor.Select(2, 4);
    EXPECT_EQ(editor.SelectedText(), "👍");
    editor.Select(9, 9);
    for (const int expected : {5, 3, 1, 0}) {
        editor.Move(Step::Left);
        EXPECT_EQ(editor.Focus(), expected);
    }
    editor.Move(Step::Right);
    EXPECT_TRUE(editor.Delete(Step::Right));
    EXPECT_EQ(editor.Text(), "ae\u0301🇻🇳");

    editor.rules.characterLimit = 5;
    EXPECT_FALSE(editor.Insert("x")) << "the text is already too long and stays unchanged";
    // What doesn't fit is dropped as a whole character: 3 + 4 units exceed 5, so no half of the
    // flag stays. The emoji below needs 3 + 2 and just fits, which leaves no room for its x.
    EXPECT_TRUE(editor.SetText("abc🇻🇳"));
    EXPECT_EQ(editor.Text(), "abc");
    editor.Move(Step::TextEnd);
    EXPECT_FALSE(editor.Insert("🇻🇳"));
    EXPECT_TRUE(editor.Insert("👍x"));
    EXPECT_EQ(editor.Text(), "abc👍");
}

TEST(TextEditor, SetTextFollowsTheRules) {
    TextEditor editor;
    editor.rules.characterLimit = 5;
    EXPECT_TRUE(editor.SetText("abcdefgh"));
    EXPECT_EQ(editor.Text(), "abcde");
    // False because the text stays the same.
    EXPECT_FALSE(editor.SetText("abcde"));
    // A lower limit doesn't shorten the text that is already there.
    editor.rules.characterLimit = 3;
    EXPECT_EQ(editor.Text(), "abcde");
    // 0 means no limit. It is the default line type that drops the line break and the tab here.
    editor.rules.characterLimit = 0;
    EXPECT_TRUE(editor.SetText("a\nb\tc"));
    EXPECT_EQ(editor.Text(), "abc");
    editor.rules.SetLineType(InputRules::LineType::MultiLineNewline);
    EXPECT_EQ(editor.rules.GetContentType(), ContentType::Standard);
    EXPECT_TRUE(editor.SetText("a\nb\tc"));
    EXPECT_EQ(editor.Text(), "a\nb\tc");
    editor.SelectAll();
    // Both "\r\n" and a lone "\r" become a single "\n", and the control character at the end is
    // dropped.
    EXPECT_TRUE(editor.Insert("x\r\ny\rz\x01"));
    EXPECT_EQ(editor.Text(), "x\ny\nz");
    editor.Select(4, 5);
    // The selection from 4 to 5 lies behind the new text, so both ends move to its end at 2.
    editor.SetText("xy");
    EXPECT_EQ(editor.Anchor(), 2);
    EXPECT_EQ(editor.Focus(), 2);
}

TEST(TextEditor, AcceptsWhatTheContentTypeAllows) {
    struct Case {
        ContentType type;
        const char* typed;
        const char* expected;
    };
    const Case cases[] = {
        {ContentType::Standard, "a 1!ễ", "a 1!ễ"},
        {ContentType::IntegerNumber, "-1-2.5a", "-125"},
        {ContentType::DecimalNumber, "-1.2.5", "-1.25"},
        {ContentType::Alphanumeric, "aZ 09-é", "aZ09"},
        {ContentType::Name, " anh  đức o'neil 3", "Anh Đức O'Neil "},
        {ContentType::EmailAddress, "a b..c@d@e.f", "ab.c@de.f"},
        {ContentType::Pin, "12a3", "123"},
    };
    for (const Case& c : cases) {
        TextEditor editor;
        editor.rules.SetContentType(c.type);
        editor.Insert(c.typed);
        EXPECT_EQ(editor.Text(), c.expected);
        // Emptied first, so that the result can only come from SetText and not from the Insert
        // above.
        editor.SetText("");
        editor.SetText(c.typed);
        EXPECT_EQ(editor.Text(), c.expected) << "set by SetText";
    }

    TextEditor editor;
    editor.rules.SetContentType(ContentType::IntegerNumber);
    editor.Insert("12");
    editor.SelectAll();
    EXPECT_FALSE(editor.Insert("x"));
    EXPECT_EQ(Show(editor), "[12|") << "rejected input doesn't replace the selection";
    // The validator decides in place of the content type: x passes although the type is a number,
    // and what it returns is inserted, so 0 becomes o.
    editor.rules.validator = [](std::u16string_view, int, char32_t c) { return c == '0' ? U'o' : c; };
    EXPECT_TRUE(editor.Insert("1x0"));
    EXPECT_EQ(editor.Text(), "1xo");
    editor.rules.readOnly = true;
    EXPECT_FALSE(editor.Insert("1"));
    EXPECT_FALSE(editor.Delete(Step::Left));
}

TEST(TextEditor, HidesPasswords) {
    TextEditor editor;
    editor.rules.SetContentType(ContentType::Password);
    editor.Insert("pass");
    editor.Compose("é");
    // Four stars for the text and one for the letter still being composed.
    EXPECT_EQ(editor.ShownText(), "*****");
    editor.Compose("");
    editor.SelectAll();
    EXPECT_EQ(editor.SelectedText(), "");
}

TEST(TextEditor, ShowsTheInputMethodsComposition) {
    TextEditor editor;
    editor.Insert("ab");
    editor.Select(1, 2);
    // The composition is shown in place of the selected b, and its caret counts from its own
    // start: 1 + 1 = 2.
    editor.Compose("にほ", 1);
    EXPECT_EQ(editor.ShownText(), "aにほ");
    EXPECT_EQ(editor.ShownCaret(), 2);
    EXPECT_EQ(editor.Text(), "ab");
    editor.Select(0, 0);
    editor.Move(Step::Left);
    EXPECT_FALSE(editor.Delete(Step::Left));
    EXPECT_EQ(editor.Anchor(), 1) << "the keys belong to the input method";
    // Insert ends the composition and replaces the b that was selected when it began.
    EXPECT_TRUE(editor.Insert("日本"));
    EXPECT_EQ(editor.ShownText(), "a日本");
    EXPECT_EQ(editor.ShownCaret(), 3);
}

TEST(TextEditor, MovesByVisibleLines) {
    TextEditor editor;
    editor.rules.SetLineType(InputRules::LineType::MultiLineNewline);
    editor.Insert("iiiiii wwwwww\ni\nwwwwww");
    TextLayout layout;
    layout.Set("wwwwww", {});
    // Just wide enough for six w, so the first paragraph wraps after its blank and the four lines
    // begin at 0, 7, 14 and 16.
    const float width = layout.PreferredSize().x + 1;
    layout.Set(editor.Text(), {});
    layout.Arrange({width, 200});
    ASSERT_EQ(layout.Lines().size(), 4u);

    const auto move = [&](Step to) {
        editor.Move(to, false, &layout.Lines());
        return editor.Focus();
    };
    EXPECT_EQ(move(Step::Up), 15) << "on a short line, the caret goes to the end";
    EXPECT_EQ(move(Step::Up), 13) << "on the next one, it returns to its column";
    EXPECT_EQ(move(Step::LineStart), 7);
    EXPECT_EQ(move(Step::Up), 0);
    EXPECT_EQ(move(Step::LineEnd), 6);
    // No line is above this one, so Up goes to the start of the text instead of staying at 6.
    EXPECT_EQ(move(Step::Up), 0);
    editor.Move(Step::LineEnd);
    EXPECT_EQ(editor.Focus(), 13) << "without a layout, a line ends at its break";
}

} // namespace
