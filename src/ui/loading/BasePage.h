#pragma once

#include "engine/core/Component.h"

/// One of several pages of a screen. Derive from it to do more when the page is shown or hidden.
class BasePage : public Component {
public:
    virtual void Show();
    virtual void Hide();
    /// F5 was pressed while the page is visible. Only some screens forward this key.
    virtual void OnRefresh() {}
};
