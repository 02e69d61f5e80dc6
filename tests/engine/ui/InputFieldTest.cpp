/*
 * Drives text fields with keyboard, composition and pointer events and checks their text, caret,
 * selection and callbacks. The fixture writes a layout with three fields into a temporary folder,
 * creates it on the canvas and records what the field "empty" reports. Tests first bring the focus
 * to a field, which takes a frame, and then send events to it. Some tests point the shared field
 * at another input, because the helper that locates characters reads it.
 */
#include "engine/ui/InputField.h"

#include "TouchScreen.h"
#include "engine/core/Layout.h"
#include "engine/core/Resources.h"
#include "engine/ui/InputView.h"
#include "engine/ui/Label.h"

#include <filesystem>
#include <fstream>

using testing::ElementsAre;

namespace {

namespace fs = std::filesystem;

class InputFieldTest : public TouchScreen {
protected:
    void SetUp() override {
        TouchScreen::SetUp();
        // The process id keeps test processes that run at the same time out of each other's
        // folder.
        folder = fs::temp_directory_path() / ("fields" + std::to_string(getpid()));
        fs::create_directories(folder);
        Resources::AddFolder(folder);
        std::ofstream(folder / "fields.xml") << R"xml(<view rect="fill">
  <input id="empty" rect="top 0,-100 300x88" placeholder="Search"/>
  <input id="filled" rect="top 0,-200 300x88" text="A name that is longer than its field"/>
  <input id="message" rect="top 0,-300 600x104" line-type="MultiLineNewline"
         text="Two lines fit into it,&#10;the third has to be scrolled to.&#10;Here it is."/>
</view>)xml";
        Layout::Get("fields")->Create(canvas);
        field = Find("empty");
        // These three callbacks belong to "empty" alone. Tests that assign another input to the
        // field get no entries from it.
        field->onValueChanged.Add([this](const std::string& text) { told.push_back("value " + text); });
        field->onSubmit.Add([this](const std::string& text) { told.push_back("submit " + text); });
        field->onEndEdit.Add([this](const std::string& text) { told.push_back("end " + text); });
        Frame::Run(0.1);
    }
    void TearDown() override {
        TouchScreen::TearDown();
        // The layout comes from a file that is about to be removed, so it must not stay cached for
        // the next test.
        Layout::ClearCache();
        Resources::ClearFolders();
        fs::remove_all(folder);
    }

    InputField* Find(const std::string& name) {
        for (InputField* one : canvas->GetComponentsInChildren<InputField>()) {
            if (one->GetObject()->name == name) return one;
        }
        return nullptr;
    }

    // Activation takes effect in the next frame, which the two expectations verify. The field must
    // not have the focus yet, or the first one fails.
    static void Focus(InputField* one) {
        one->Activate();
        EXPECT_FALSE(one->IsFocused());
        Frame::Run(0.1);
        EXPECT_TRUE(one->IsFocused());
    }
    static void Type(const std::string& text) { Do({.type = InputEvent::Type::Text, .text = text}); }
    static void Hit(Key key, bool shift = false, bool control = false) {
        Do({.type = InputEvent::Type::KeyDown, .key = key, .shift = shift, .control = control});
        Do({.type = InputEvent::Type::KeyUp, .key = key});
    }

    /// The position of a character of the field on the screen.
    Vec2 PlaceOf(int index) const {
        const Label& label = *field->view->label;
        const Rect place = field->view->label->GetLayout().Lines().CaretAt(index);
        // The caret's rectangle counts from the lower left corner of the label's rectangle, so
        // that corner is added before the conversion.
        return label.GetTransform()->ToWorld(label.GetRectTransform()->GetRect().Min() + place.Center());
    }

    /// Whether the caret is inside the visible part of the field.
    static bool IsCaretSeen(const InputField& one) {
        const Rect caret = one.view->GetCaretOnScreen();
        // The view is moved inside its parent when the text scrolls, so the parent's rectangle is
        // the visible window.
        const Rect window = one.view->GetObject()->GetParent()->GetRectTransform()->GetWorldRect();
        // The part of the caret inside the window must be as large as the whole caret, except for
        // a tenth of a unit of rounding.
        return caret.Intersect(window).width > caret.width - 0.1f &&
               caret.Intersect(window).height > caret.height - 0.1f;
    }

    fs::path folder;
    InputField* field = nullptr;
    std::vector<std::string> told;
};

} // namespace

TEST_F(InputFieldTest, ReportsAnEditInOrder) {
    field->SetTextSilently("old");
    Focus(field);
    // The first letter replaces "old", since the focus selects the text of this field. Otherwise
    // the first report would be "value oldn".
    Type("n");
    Type("o");
    EXPECT_FALSE(field->view->placeholder->IsEnabled());
    Hit(Key::Return);
    EXPECT_THAT(told, ElementsAre("value n", "value no", "submit no", "end no"));
    EXPECT_FALSE(field->IsFocused());
}

TEST_F(InputFieldTest, TheFirstEscapeOnlyEndsTheEdit) {
    int closed = 0;
    EventSystem::PushBackHandler([&] { ++closed; });
    field->SetTextSilently("old");
    Focus(field);
    Type("new");
    Hit(Key::Escape);
    // Canceling restores the text from before the edit, which is reported as a change, and ends
    // without a submit.
    EXPECT_THAT(told, ElementsAre("value new", "value old", "end old"));
    EXPECT_TRUE(field->WasCanceled());
    EXPECT_FALSE(field->IsFocused());
    EXPECT_EQ(closed, 0);
    Hit(Key::Escape);
    EXPECT_EQ(closed, 1);
}

TEST_F(InputFieldTest, LosesTheFocusToAnotherField) {
    Focus(field);
    Type("draft");
    InputField* other = Find("filled");
    Focus(other);
    EXPECT_FALSE(field->IsFocused());
    EXPECT_THAT(told, ElementsAre("value draft", "end draft"));
    EXPECT_EQ(EventSystem::GetSelected(), other->GetObject());

    // Deactivating a field also ends editing.
    other->GetObject()->SetActive(false);
    EXPECT_FALSE(other->IsFocused());
}

TEST_F(InputFieldTest, KeepsTheCaretVisible) {
    field = Find("filled");
    Focus(field);
    EXPECT_TRUE(IsCaretSeen(*field));
    EXPECT_LT(field->view->GetRectTransform()->GetAnchoredPosition().x, 0);
    Hit(Key::Home);
    EXPECT_TRUE(IsCaretSeen(*field));
    EXPECT_EQ(field->view->GetRectTransform()->GetAnchoredPosition().x, 0);
    // The text has 36 characters, so 60 steps also press the key at the end of the text.
    for (int i = 0; i < 60; ++i) {
        Hit(Key::Right);
        ASSERT_TRUE(IsCaretSeen(*field)) << i;
    }
    // Control and Left go from the end to the start of "field", Shift and End select that word,
    // and Delete removes it.
    Hit(Key::Left, false, true);
    Hit(Key::End, true);
    Hit(Key::Delete);
    EXPECT_EQ(field->GetText(), "A name that is longer than its ");

    field = Find("message");
    Focus(field);
    EXPECT_TRUE(IsCaretSeen(*field));
    const std::string before = field->GetText();
    // With this line type, Return adds a line instead of submitting. The old text survives, so
    // nothing was selected.
    Hit(Key::Return);
    EXPECT_EQ(field->GetText(), before + "\n") << "editing continues at the end of a longer text";
    EXPECT_TRUE(field->IsFocused());
}

TEST_F(InputFieldTest, ShowsTheTextBeingComposed) {
    Focus(field);
    Type("a");
    Do({.type = InputEvent::Type::Composition, .text = "に", .cursor = 1});
    Hit(Key::Return); // handled by the input method
    EXPECT_EQ(field->view->label->GetText(), "aに");
    EXPECT_EQ(field->GetText(), "a");
    // The caret counts characters, not bytes: one for "a" plus the cursor position 1 within the
    // composed text.
    EXPECT_EQ(field->GetCaretPosition(), 2);
    // The final text takes the place of the composed one. The composition itself has reported no
    // value.
    Type("日");
    EXPECT_THAT(told, ElementsAre("value a", "value a日"));
}

TEST_F(InputFieldTest, LosingTheFocusCommitsComposedText) {
    // Tapping elsewhere keeps the composed text in a standard field but drops it in a password
    // field. Canceling also takes back the typed "xin ".
    const struct {
        InputRules::ContentType type;
        Key key;
        const char* left;
    } cases[] = {{InputRules::ContentType::Standard, Key::None, "xin chào"},
                 {InputRules::ContentType::Standard, Key::Escape, ""},
                 {InputRules::ContentType::Password, Key::None, "xin "}};
    for (const auto& [type, key, left] : cases) {
        field->SetContentType(type);
        // Canceling restores the text found when the edit began. Without this line, the second
        // case would return to "xin chào" from the first.
        field->SetTextSilently("");
        Focus(field);
        Type("xin ");
        Do({.type = InputEvent::Type::Composition, .text = "chào"});
        if (key == Key::Escape) {
            field->Cancel();
        } else {
            Tap({900, 50});
        }
        EXPECT_FALSE(field->IsFocused());
        EXPECT_EQ(field->GetText(), left);
    }
}

TEST_F(InputFieldTest, PointerSelectsText) {
    field = Find("message");
    const auto selected = [&] { return std::pair(field->GetSelectionAnchor(), field->GetSelectionFocus()); };
    Press(PlaceOf(5));
    Move(PlaceOf(5) + Vec2{13, 0}); // fingers slip
    Release(PlaceOf(5) + Vec2{13, 0});
    const int end = int(field->GetText().size());
    EXPECT_EQ(selected(), std::pair(end, end)) << "the first press only brings the focus";

    // Scrolls back to the first line, so that character 5 is visible again. The second that passes
    // keeps the next press from counting as part of a double click.
    Hit(Key::PageUp);
    Frame::Run(1);
    Press(PlaceOf(5));
    EXPECT_EQ(selected(), std::pair(5, 5));
    Move(PlaceOf(20));
    EXPECT_EQ(selected(), std::pair(5, 20));
    // While the pointer is held below the field, the selection grows down to the last line.
    Move(PlaceOf(20) - Vec2{0, 200});
    for (int i = 0; i < 5; ++i) Frame::Run(0.1);
    // Anything behind the last line break is on the last line.
    EXPECT_GT(field->GetSelectionFocus(), int(field->GetText().rfind('\n')));
    EXPECT_TRUE(IsCaretSeen(*field));
    Release(PlaceOf(20));

    Hit(Key::PageUp);
    Frame::Run(1);
    Tap(PlaceOf(5));
    Tap(PlaceOf(5));
    // Character 5 lies in "lines", which spans positions 4 to 9 of "Two lines fit".
    EXPECT_EQ(selected(), std::pair(4, 9)) << "two quick clicks select a word";
}
