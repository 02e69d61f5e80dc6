#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"

class AlertNumberController;

/// Tells on the home's mail button that something waits there, and shows what the battle pass has written to
/// be read at home.
class MailButton : public Component {
protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    friend Reflection;

    /// The next such letter, as something won.
    Task<> ShowHomeMail();

    Ref<AlertNumberController> badge;
};
