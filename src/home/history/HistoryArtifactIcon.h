#pragma once

#include "engine/core/Component.h"

#include <string>

class Image;
class Label;

/// The artifact that a team brought into a battle, and whether it is used up.
class HistoryArtifactIcon : public Component {
public:
    /// Nothing is seen of an artifact that there is no picture of, nor without one.
    void SetArtifact(const std::string& name, bool isUsed);
    const std::string& GetSpriteName() const { return spriteName; }

private:
    friend Reflection;

    Ref<Image> artifactIcon;
    Ref<Label> artifactText;
    std::string spriteName;
};
