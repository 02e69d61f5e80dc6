#pragma once

#include "engine/core/Callback.h"
#include "ui/framework/BaseUIView.h"

class Label;

/// A message with one button. UIManager::ShowMessagePopup shows and fills it.
class SystemMessagePopup : public BaseUIView {
public:
    /// Without a caption the button says what its layout says.
    void Show(const std::string& header, const std::string& message, const std::string& confirmCaption,
              Callback<> action);

    // For the layout's button.
    void OnOKButtonClicked();

    /// Whether Escape presses the button, too.
    bool closesOnBack = true;

protected:
    void OnCreated() override;
    void OnShown() override;
    bool OnBack() override;
    /// As Escape does: what was about the first player is over, and what is about the device stays.
    void OnPlayerChanged() override { OnBack(); }

    Ref<Label> headerText;
    Ref<Label> messageText;
    Ref<Label> confirmText;

private:
    friend Reflection;

    Callback<> buttonCallback;
    std::string defaultConfirmText;
};
