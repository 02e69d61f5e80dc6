#pragma once

#include "engine/core/Component.h"

#include <string>

class Image;
class Label;

/// A team's artifact: which it is, and whether it was used.
class IngameArtifactIcon : public Component {
public:
    void SetArtifact(const std::string& sprite, bool isAvailable);
    const std::string& GetSpriteName() const { return spriteName; }

    // For the layout: what it does, or no longer.
    void OnSwitchTip();

private:
    friend Reflection;

    Ref<Image> artifactIcon;
    Ref<Label> artifactText; ///< how often it was used
    Ref<SceneObject> tip;    ///< may be missing, as the next
    Ref<Label> tipText;
    std::string spriteName;
};
