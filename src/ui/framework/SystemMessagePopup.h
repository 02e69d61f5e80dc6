#pragma once

#include "engine/core/Callback.h"
#include "ui/framework/BaseUIView.h"

class Label;

/// A message with one button. UIManager::ShowMessagePopup shows it and fills it in.
class SystemMessagePopup : public BaseUIView {
public:
    /// An empty caption is replaced by that of the layout.
    void Show(const std::string& header, const std::string& message, const std::string& confirmCaption,
              Callback<> action);

    // Called by the layout's button.
    void OnOKButtonClicked();

    /// Whether Escape presses the button.
    bool closesOnBack = true;

protected:
    void OnCreated() override;
    void OnShown() override;
    bool OnBack() override;
    /// Does the same as Escape: messages for the previous player close, but those that Escape can't close,
    /// such as device errors, stay.
    void OnPlayerChanged() override { OnBack(); }

    Ref<Label> headerText;
    Ref<Label> messageText;
    Ref<Label> confirmText;

private:
    friend Reflection;

    Callback<> buttonCallback;
    std::string defaultConfirmText;
};
