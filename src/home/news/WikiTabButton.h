#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;

/// One of the buttons by which the news are leafed through: a tab, or just a dot.
class WikiTabButton : public Component {
public:
    /// The name may be the key of a text.
    void Show(const std::string& name, bool isChosen, const Callback<>& onClick);

private:
    friend Reflection;

    Ref<SceneObject> filled;
    Ref<Label> text;
};
