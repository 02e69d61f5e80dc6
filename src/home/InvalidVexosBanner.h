#pragma once

#include "engine/core/Component.h"

class Label;

/// Names those of the team that the server won't let fight, and leads to where they are changed.
class InvalidVexosBanner : public Component {
public:
    /// For the layout's button.
    void OnClick();

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void FillData();

    Ref<SceneObject> root;
    Ref<Label> messageText;
};
