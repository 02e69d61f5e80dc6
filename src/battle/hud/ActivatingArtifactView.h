#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;

/// The hint that is shown while the player chooses a target for the artifact.
class ActivatingArtifactView : public Component {
public:
    void Show(const std::string& artifact);
    void Hide();

private:
    friend Reflection;
    Ref<Label> hintText;
};
