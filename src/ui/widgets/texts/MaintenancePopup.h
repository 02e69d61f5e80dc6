#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;

/// Covers the game during a maintenance of the servers, and counts down to its end. It has its own canvas,
/// outside the UIManager, so the code that creates it also has to destroy it:
///
///     UIHelper::New<MaintenancePopup>("MaintenancePopup", nullptr)->Show(secondsLeft, message);
class MaintenancePopup : public Component {
public:
    /// There's no countdown if `secondsLeft` is 0 (the end isn't known) or more than a month.
    void Show(double secondsLeft, const std::string& message);
    // Called by the layout's button
    void OnExit();

protected:
    void OnFrame() override;

private:
    friend Reflection;

    Ref<Label> textMessage;
    Ref<Label> textBack;
    Ref<Label> textRemain;
    /// In Clock::RealTime, which continues while the game is paused.
    double endTime = 0;
};
