#pragma once

#include "engine/core/Component.h"

#include <vector>

class Label;
class Vexo2dSkeletonGraphic;

/// Who fights in the coliseum: the session's team with its cursed cards, or the one that would enter.
class CCTeamView : public Component {
public:
    void Refresh();

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    Ref<Label> teamName;
    std::vector<Ref<Vexo2dSkeletonGraphic>> figures;
    /// Over the cursed one, while the player has to choose cards for it.
    Ref<SceneObject> fighterPointer;
};
