#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"

class AlertNumberController;

/// The badge on the home screen's mail button. It also shows mails from the battle pass that are meant to
/// appear on the home screen.
class MailButton : public Component {
protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    friend Reflection;

    /// Shows the next unread mail that is meant for the home screen, as a reward popup.
    Task<> ShowHomeMail();

    Ref<AlertNumberController> badge;
};
