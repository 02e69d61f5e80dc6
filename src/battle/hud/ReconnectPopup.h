#pragma once

#include "ui/framework/BaseUIView.h"

#include <optional>

class Button;

/// Stands over a battle whose line has broken, and tries to get another. Who grows tired of it can leave the
/// battle.
class ReconnectPopup : public BaseUIView {
public:
    /// True once there is a line again, false when the player leaves. None before, and for ever when the
    /// popup was closed otherwise.
    std::optional<bool> GetResult() const { return result; }

    // For the layout's button.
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

    /// Locked at first, since many a line is back in a moment.
    Ref<Button> quitButton;
    std::optional<bool> result;
    double lastAttemptTime = 0;
    int enableQuitCall = 0;
};
