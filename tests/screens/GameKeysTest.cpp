/*
 * Checks which object reacts to a key, and when. Answer adds a button with a GameKeyObserver to
 * the front view and counts its clicks in a variable of the test; Press then sends the key and
 * waits until the next one can count. The tests cover messages in front of the button, pauses
 * after hasty input, selected objects, Escape, and finally the pointer's picture.
 */
#include "SignedIn.h"
#include "engine/ui/InputField.h"
#include "engine/ui/TouchArea.h"
#include "ui/keys/CursorManager.h"
#include "ui/keys/GameKeyObserver.h"

namespace {

class GameKeysTest : public SignedIn {
protected:
    /// Adds a button for this key to the front view, and counts its clicks.
    static void Answer(GameKeyType key, int& clicks) {
        SceneObject* view = UIManager::Instance()->GetFront()->GetObject();
        SceneObject* object = SceneObject::CreateRect("answer", view);
        object->AddComponent<TouchArea>();
        auto* button = object->AddComponent<Button>();
        button->onClick.Set(button, [&clicks] { ++clicks; });
        object->AddComponent<GameKeyObserver>()->key = key;
        // Lets the new observer start before the test sends a key.
        Frame::Run(0.01);
        Frame::Run(0.01);
    }
    void Press(Key key) {
        Hands::Press(key);
        Frame::Run(0.4); // keys are ignored until then
    }
};

TEST_F(GameKeysTest, AKeyPressHasOnlyOneEffect) {
    int clicks = 0;
    Show(ViewNames::Settings);
    Answer(GameKeyType::Confirm, clicks);
    Press(Key::Return);
    EXPECT_EQ(clicks, 1);

    UIManager::Instance()->ShowMessagePopup("", "Read me");
    ASSERT_TRUE(RunUntil([] { return !EventSystem::IsPaused(); }));
    // This press closes the message and must not reach the button behind it as well.
    Press(Key::Return);
    EXPECT_EQ(Seen(), ViewNames::Settings);
    EXPECT_EQ(clicks, 1) << "the key was pressed while the message was open";
    ASSERT_TRUE(RunUntil([] { return !EventSystem::IsPaused(); }));
    Press(Key::Return);
    EXPECT_EQ(clicks, 2);
}

TEST_F(GameKeysTest, KeysAreIgnoredUntilThePlayerPauses) {
    int clicks = 0;
    Show(ViewNames::Settings);
    Answer(GameKeyType::Confirm, clicks);
    EventSystem::BlockHastyInput();
    // Press takes 0.4 seconds, so the second key comes too soon and is ignored as well. A gap of
    // 0.6 seconds is enough.
    Press(Key::Return);
    Press(Key::Return);
    EXPECT_EQ(clicks, 0);
    Frame::Run(0.6);
    Do({.type = InputEvent::Type::KeyDown, .key = Key::Return});
    EventSystem::BlockHastyInput();
    // Even a full second doesn't make the release count, because the key went down before the
    // block.
    Frame::Run(1);
    Do({.type = InputEvent::Type::KeyUp, .key = Key::Return});
    EXPECT_EQ(clicks, 0) << "the key was pressed before the pause";
    Frame::Run(0.6);
    Press(Key::Return);
    EXPECT_EQ(clicks, 1);
}

TEST_F(GameKeysTest, AnObserverThatIsDisabledAtOnceDoesNothing) {
    int clicks = 0;
    Show(ViewNames::Settings);
    Answer(GameKeyType::Confirm, clicks);
    auto* observer = Find("answer")->GetComponent<GameKeyObserver>();
    observer->SetEnabled(false);
    observer->SetEnabled(true);
    // Ends disabled before a frame has run, so nothing of the brief activation may remain.
    observer->SetEnabled(false);
    Frame::Run(0.01);
    Press(Key::Return);
    EXPECT_EQ(clicks, 0);
}

TEST_F(GameKeysTest, TheSelectedObjectGetsKeysFirst) {
    int clicks = 0, others = 0;
    Show(ViewNames::TournamentCreate);
    Answer(GameKeyType::Confirm, clicks);
    Tap("inputName");
    Press(Key::Return);
    EXPECT_EQ(clicks, 0) << "a field's Return ends the typing";
    SceneObject* other = Find("selectType/right");
    auto* button = other->GetComponent<Button>();
    // Replaces what the arrow does, to count its clicks separately from the button's.
    button->onClick.Set(button, [&] { ++others; });
    EventSystem::Select(other);
    Press(Key::Return);
    EXPECT_EQ(others, 1);
    EXPECT_EQ(clicks, 0);
}

TEST_F(GameKeysTest, AButtonCanHandleEscapeForItsView) {
    int clicks = 0;
    Show(ViewNames::SelectLanguage);
    Answer(GameKeyType::Back, clicks);
    // The key must go to the button instead of closing the view.
    Press(Key::Escape);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(Seen(), ViewNames::SelectLanguage);
}

TEST_F(GameKeysTest, TheCursorIsAHandOverButtons) {
    const auto cursor = CursorManager::Instance();
    Show(ViewNames::SelectLanguage);
    Hands::Move(PlaceOf(*Find("btnConfirm")), 0);
    Frame::Run(0.01);
    EXPECT_EQ(cursor->GetCursor(), CursorType::hand);
    EXPECT_EQ(cursor->GetPictureName(), "hand");
    Hands::Press(PlaceOf(*Find("flag")), 0);
    Frame::Run(0.01);
    EXPECT_EQ(cursor->GetPictureName(), "hand_down");
    Hands::Release({}, 0);
    Hands::Move(PlaceOf(*Find("btnConfirm")), 0);
    // The pointer stays on the button, which now can't be pressed and so shows the arrow.
    Find("btnConfirm")->GetComponent<Button>()->SetInteractable(false);
    Frame::Run(0.01);
    EXPECT_EQ(cursor->GetCursor(), CursorType::arrow);
}

} // namespace
