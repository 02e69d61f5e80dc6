#pragma once

#include "ui/framework/BaseUIView.h"

#include <optional>

class Button;

/// Covers a battle whose connection has dropped, and tries to reconnect. After a while, the player can also
/// leave the battle.
class ReconnectPopup : public BaseUIView {
public:
    /// True once the connection is back, and false once the player has chosen to leave. Empty before that,
    /// and if the popup was closed in any other way.
    std::optional<bool> GetResult() const { return result; }

    // Called by the layout's button
    void OnQuitBattle() { Finish(false); }

protected:
    void OnBeforeShow(const Any& data) override;
    void OnShown() override;
    void OnFrame() override;

private:
    friend Reflection;

    void Reconnect();
    void EnableQuit();
    void Finish(bool isConnected);

    /// Disabled for the first seconds, because the connection is often back at once.
    Ref<Button> quitButton;
    std::optional<bool> result;
    double lastAttemptTime = 0;
    int enableQuitCall = 0;
};
