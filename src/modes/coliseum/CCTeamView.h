#pragma once

#include "engine/core/Component.h"

#include <vector>

class Label;
class Vexo2dSkeletonGraphic;

/// Shows the team of the coliseum session with its cursed cards. Without a session, shows the default team,
/// which would enter the next one.
class CCTeamView : public Component {
public:
    void Refresh();

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    Ref<Label> teamName;
    std::vector<Ref<Vexo2dSkeletonGraphic>> figures;
    /// Points at the cursed creature while the player has to choose cards for it.
    Ref<SceneObject> fighterPointer;
};
