#pragma once

#include "engine/core/Component.h"

/// The buttons of the Popups scene, for trying all common views. Only `look` opens this scene.
class TestUIManager : public Component {
public:
    void ShowPanel();
    void ShowPopup();
    void ShowMessage();
    void ShowLongMessage();
    void ShowQuestion();
    void ShowLongQuestion();
    /// Shows a question with a message on top.
    void ShowStack();
    void ShowLoading();
    void ShowBroadcast();

private:
    void OnAnswer(bool isConfirmed);
};
