#pragma once

#include "engine/core/Component.h"

class Button;
class Label;

/// What stands where a list has nothing to show: a line, and "Retry" where that helps.
class ListNotice : public Component {
public:
    void Show(const std::string& message, const Callback<>& onRetry = {});

private:
    friend Reflection;

    Ref<Label> message;
    Ref<Button> retry;
};
