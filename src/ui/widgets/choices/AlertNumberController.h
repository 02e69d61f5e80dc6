#pragma once

#include "engine/core/Component.h"

/// A badge that tells that something waits for the player: how much, or just that it does. Without either it
/// is hidden, and so layouts begin with it switched off. Its number stands in the text below it that is
/// called "Text".
class AlertNumberController : public Component {
public:
    void SetNumber(int number);
    void SetDot(bool isVisible);

private:
    void Show(bool isVisible, const std::string& text);
};
