#pragma once

#include "engine/core/Component.h"
#include "models/economy/ArtifactsData.h"

class Image;
class Label;

/// One of the player's artifacts. A layout leaves out what it doesn't show.
class ArtifactView : public Component {
public:
    void Setup(const ArtifactItem& item);
    const ArtifactItem& GetData() const { return data; }

private:
    friend Reflection;

    Ref<Image> icon;
    Ref<Label> nameText;
    Ref<Label> levelText;
    /// How often it can still be used today.
    Ref<Label> usesText;

    ArtifactItem data;
};
