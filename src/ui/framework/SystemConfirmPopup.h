#pragma once

#include "engine/core/Callback.h"
#include "ui/framework/BaseUIView.h"
#include "ui/framework/IMoneyQuestion.h"

#include <optional>

class Label;

/// A question with two buttons. UIManager::ShowConfirmPopup shows and fills it.
class SystemConfirmPopup : public BaseUIView, public IMoneyQuestion {
public:
    /// Without captions the buttons say what their layouts say. The action gets true for the first.
    void Show(const std::string& title, const std::string& message, const std::string& confirmCaption,
              const std::string& cancelCaption, Callback<bool> action);

    // For the layout's buttons.
    virtual void OnOKButtonClicked() { Answer(true); }
    virtual void OnCancelButtonClicked() { Answer(false); }

    /// What the player answered; none until he has.
    std::optional<bool> Result;
    /// Whether Escape presses the second button.
    bool closesOnBack = true;

protected:
    void OnCreated() override;
    bool OnBack() override;
    /// As Escape does: what was about the first player is over, and what is about the device stays.
    void OnPlayerChanged() override { OnBack(); }

    /// The object around it is only there when there is a title.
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
