#pragma once

#include "engine/core/Component.h"

/// One of the pages between which a screen changes. A page that does more when it comes or goes derives from
/// it.
class BasePage : public Component {
public:
    virtual void Show();
    virtual void Hide();
    /// F5, while it is seen, from screens that hand it on.
    virtual void OnRefresh() {}
};
