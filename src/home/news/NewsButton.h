#pragma once

#include "engine/core/Component.h"

class AlertNumberController;

/// The home's button for the news. It has a dot while there is unread news, and is hidden if there are no
/// pages at all.
class NewsButton : public Component {
protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    friend Reflection;

    void Setup();

    Ref<AlertNumberController> nofity;
};
