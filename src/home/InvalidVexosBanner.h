#pragma once

#include "engine/core/Component.h"

class Label;

/// Names the active team's members that the server doesn't admit to battles. A tap opens the team list.
class InvalidVexosBanner : public Component {
public:
    /// Called by the layout's button.
    void OnClick();

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void FillData();

    Ref<SceneObject> root;
    Ref<Label> messageText;
};
