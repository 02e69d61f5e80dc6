#pragma once

#include "engine/core/Component.h"
#include "ui/framework/LayerType.h"

#include <string>

class Button;

/// Lets the button on its object open a view:
///
///     <button type="ButtonOpenUI" ui-name="NewUI/Inventory" hex-color="#3A5962" text="…"/>
class ButtonOpenUI : public Component {
public:
    std::string uiName;
    /// Of a patterned background, for views that want one.
    std::string hexColor;
    LayerQueueType queueType = LayerQueueType::Normal;
    float faderAlpha = 0.5f;
    bool tapFaderToClose = true;
    /// What the statistics call it, if they are to know.
    std::string eventName;

    void OnClick();

protected:
    void OnEnabled() override;

private:
    friend Reflection;
    Ref<Button> button;
};
