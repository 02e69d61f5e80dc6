#pragma once

#include "engine/core/Component.h"

#include <string>

class Image;
class Label;

/// The icon of a team's artifact. It shows whether the artifact has been used.
class IngameArtifactIcon : public Component {
public:
    void SetArtifact(const std::string& sprite, bool isAvailable);
    const std::string& GetSpriteName() const { return spriteName; }

    // Called by the layout: shows or hides the description.
    void OnSwitchTip();

private:
    friend Reflection;

    Ref<Image> artifactIcon;
    Ref<Label> artifactText; ///< "0/1", or "1/1" once the artifact has been used
    Ref<SceneObject> tip;    ///< optional, like `tipText`
    Ref<Label> tipText;
    std::string spriteName;
};
