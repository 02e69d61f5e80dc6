#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;

/// Tells the player, while he aims his artifact, what it does.
class ActivatingArtifactView : public Component {
public:
    void Show(const std::string& artifact);
    void Hide();

private:
    friend Reflection;
    Ref<Label> hintText;
};
