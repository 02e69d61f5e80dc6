#pragma once

#include "engine/core/Component.h"
#include "ui/framework/LayerType.h"

#include <string>

class Button;

/// Makes the button on its object open a view:
///
///     <button type="ButtonOpenUI" ui-name="NewUI/Inventory" hex-color="#3A5962" text="…"/>
class ButtonOpenUI : public Component {
public:
    std::string uiName;
    /// The colour of a patterned background behind the view. If it's empty, there is no such background.
    std::string hexColor;
    LayerQueueType queueType = LayerQueueType::Normal;
    float faderAlpha = 0.5f;
    bool tapFaderToClose = true;
    /// The name for analytics. If it's empty, clicks aren't reported.
    std::string eventName;

    void OnClick();

protected:
    void OnEnabled() override;

private:
    friend Reflection;
    Ref<Button> button;
};
