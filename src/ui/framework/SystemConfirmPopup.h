#pragma once

#include "engine/core/Callback.h"
#include "ui/framework/BaseUIView.h"
#include "ui/framework/IMoneyQuestion.h"

#include <optional>

class Label;

/// A question with two buttons. UIManager::ShowConfirmPopup shows it and fills it in.
class SystemConfirmPopup : public BaseUIView, public IMoneyQuestion {
public:
    /// Empty captions are replaced by those of the layout. `action` gets true for the first button.
    void Show(const std::string& title, const std::string& message, const std::string& confirmCaption,
              const std::string& cancelCaption, Callback<bool> action);

    // Called by the layout's buttons.
    virtual void OnOKButtonClicked() { Answer(true); }
    virtual void OnCancelButtonClicked() { Answer(false); }

    /// The player's answer, empty until there is one.
    std::optional<bool> Result;
    /// Whether Escape presses the second button.
    bool closesOnBack = true;

protected:
    void OnCreated() override;
    bool OnBack() override;
    /// Does the same as Escape: questions to the previous player close, but those that Escape can't close,
    /// such as device errors, stay.
    void OnPlayerChanged() override { OnBack(); }

    /// Its parent is hidden if there is no title.
    Ref<Label> titleText;
    Ref<Label> messageText;
    Ref<Label> confirmText;
    Ref<Label> cancelText;

private:
    friend Reflection;

    void Answer(bool isConfirmed);

    Callback<bool> confirmCallback;
    std::string defaultConfirmText;
    std::string defaultCancelText;
};
