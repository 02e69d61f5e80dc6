#pragma once

#include "engine/core/Component.h"

/// The home's button for the page of ScriptPocket. The remote configuration can hide it.
class DuviMorningButton : public Component {
public:
    void OnClick();

protected:
    void OnFirstFrame() override;
    void OnEnabled() override;
    void OnDestroyed() override;

private:
    friend Reflection;

    void Refresh();

    Ref<SceneObject> root;
    bool wasOpened = false;
};
