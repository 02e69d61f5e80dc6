#pragma once

#include "engine/core/Component.h"

/// Opens the page of ScriptPocket, unless the configuration has switched it off.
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
