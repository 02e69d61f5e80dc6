#pragma once

#include "engine/core/Component.h"

class AlertNumberController;

/// Has a dot on its button while there are unread news. Without any pages the button is hidden.
class NewsButton : public Component {
protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    friend Reflection;

    void Setup();

    Ref<AlertNumberController> nofity;
};
