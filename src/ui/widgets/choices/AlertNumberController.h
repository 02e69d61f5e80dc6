#pragma once

#include "engine/core/Component.h"

/// A badge that shows that something is waiting for the player, as a number or just as a dot. It is hidden if
/// there is nothing, so layouts start with it inactive. The number is shown by the label "Text" below it.
class AlertNumberController : public Component {
public:
    void SetNumber(int number);
    void SetDot(bool isVisible);

private:
    void Show(bool isVisible, const std::string& text);
};
