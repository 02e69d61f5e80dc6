#pragma once

#include "engine/core/Component.h"

/// The buttons of the scene Popups, in which every common view can be tried. The game never opens it.
class TestUIManager : public Component {
public:
    void ShowPanel();
    void ShowPopup();
    void ShowMessage();
    void ShowLongMessage();
    void ShowQuestion();
    void ShowLongQuestion();
    /// A question and a message over it.
    void ShowStack();
    void ShowLoading();
    void ShowBroadcast();

private:
    void OnAnswer(bool isConfirmed);
};
