#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;

/// A button that selects a tab or a page in HomNewsView. Page buttons are dots without a text.
class WikiTabButton : public Component {
public:
    /// `name` may be a localization key.
    void Show(const std::string& name, bool isChosen, const Callback<>& onClick);

private:
    friend Reflection;

    Ref<SceneObject> filled;
    Ref<Label> text;
};
