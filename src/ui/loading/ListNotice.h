#pragma once

#include "engine/core/Component.h"

class Button;
class Label;

/// The notice in a list without entries: a text, and perhaps a "Retry" button.
class ListNotice : public Component {
public:
    void Show(const std::string& message, const Callback<>& onRetry = {});

private:
    friend Reflection;

    Ref<Label> message;
    Ref<Button> retry;
};
