#pragma once

#include "engine/core/Component.h"

#include <string>

class Image;
class Label;

/// The artifact that a team brought into a battle, and whether the team used it.
class HistoryArtifactIcon : public Component {
public:
    /// Hides the icon if `name` is empty or there's no picture of this artifact.
    void SetArtifact(const std::string& name, bool isUsed);
    const std::string& GetSpriteName() const { return spriteName; }

private:
    friend Reflection;

    Ref<Image> artifactIcon;
    Ref<Label> artifactText;
    std::string spriteName;
};
