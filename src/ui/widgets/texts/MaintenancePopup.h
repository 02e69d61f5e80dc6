#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;

/// Covers the game while the servers are being looked after, and counts down to their return. Who shows it
/// takes it away again: it stands on a canvas of its own, beside the UIManager.
///
///     UIHelper::New<MaintenancePopup>("MaintenancePopup", nullptr)->Show(secondsLeft, message);
class MaintenancePopup : public Component {
public:
    /// Counts nothing when the end isn't known or far away.
    void Show(double secondsLeft, const std::string& message);
    // For the layout's button.
    void OnExit();

protected:
    void OnFrame() override;

private:
    friend Reflection;

    Ref<Label> textMessage;
    Ref<Label> textBack;
    Ref<Label> textRemain;
    /// By the clock that goes on while the game pauses and that nobody sets.
    double endTime = 0;
};
