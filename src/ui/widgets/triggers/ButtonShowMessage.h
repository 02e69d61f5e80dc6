#pragma once

#include "engine/core/Component.h"

#include <string>

class Button;

/// Makes the button on its object show a message. The texts may be localization keys:
///
///     <icon-button type="ButtonShowMessage" message="…" icon="icons/help"/>
class ButtonShowMessage : public Component {
public:
    std::string title = "Notice";
    std::string confirm = "Ok";
    std::string message;

    void OnClick();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend Reflection;
    Ref<Button> button;
};
