/*
 * Opens sample views through UIManager, one per button, with fixed texts and options. The layout
 * calls the methods by the names registered below. They keep no state, so they can be called in
 * any order and repeatedly. Only ShowQuestion evaluates the player's answer, which comes back
 * through OnAnswer and is shown as a broadcast.
 */
#include "ui/framework/demo/TestUIManager.h"

#include "engine/core/Reflect.h"
#include "ui/framework/DecoredPopupBGView.h"
#include "ui/framework/UIManager.h"

REFLECT(TestUIManager, Component) {
    METHODS(ShowPanel, ShowPopup, ShowMessage, ShowLongMessage, ShowQuestion, ShowLongQuestion, ShowStack,
            ShowLoading, ShowBroadcast);
}

// Long enough to show how the popups cope with a text of several lines. The message and the
// question share it.
static constexpr const char* longText =
    "The server could not be reached for some time, so the battle went on without you. Your creatures kept "
    "their places, the cards you had drawn are still in your hand, and nothing you have won is lost. Please "
    "check your connection, then try again. If it happens more often, write to us and tell us when it was.";

// Combines three options: a queue type that concerns the other views, a prefab as background, and
// a colour that is handed to this background as its data.
void TestUIManager::ShowPanel() {
    UIManager::Instance()->Show(
        "Samples/DemoPanel", {.queueType = LayerQueueType::FreezeAllOthers,
                              .background = {"DecoredPopupBG", BGType::Prefab, PopupBGColorData{"#88513B"}}});
}

void TestUIManager::ShowPopup() {
    UIManager::Instance()->Show("Samples/DemoPopup", {.transition = ViewTransitionType::ScaleIn});
}

void TestUIManager::ShowMessage() {
    UIManager::Instance()->ShowMessagePopup("Friends", "Mira is your friend now.");
}

// The empty braces stand for the callback, so nothing happens here after the popup is confirmed.
// Only the button's text is replaced.
void TestUIManager::ShowLongMessage() {
    UIManager::Instance()->ShowMessagePopup("The connection to the server was interrupted", longText, {},
                                            {.confirmText = "Try again"});
}

// The title is left empty on purpose to try the popup without one. The answer arrives later in
// OnAnswer, not as a result of this call.
void TestUIManager::ShowQuestion() {
    UIManager::Instance()->ShowConfirmPopup("", "Do you want to leave the battle?",
                                            {this, &TestUIManager::OnAnswer});
}

void TestUIManager::OnAnswer(bool isConfirmed) {
    UIManager::Instance()->ShowBroadcast(isConfirmed ? "You left the battle." : "The battle goes on!");
}

void TestUIManager::ShowLongQuestion() {
    UIManager::Instance()->ShowConfirmPopup(
        "Leave the guild", longText, {},
        {.confirmText = "Leave all the same", .cancelText = "Stay with my friends"});
}

// The order matters: the message has to be opened second to lie on top of the question.
void TestUIManager::ShowStack() {
    ShowLongQuestion();
    ShowMessage();
}

void TestUIManager::ShowLoading() {
    UIManager::Instance()->ShowLoading("demo", 3);
}

void TestUIManager::ShowBroadcast() {
    UIManager::Instance()->ShowBroadcast("Tomo has won a legendary chest in the tower!", 8);
}
