#pragma once

#include "engine/core/Component.h"

/// Shows that something is still on its way. UIHelper::New("LoadingCircle") makes one for a list or a panel.
class LoadingCircle : public Component {
protected:
    void OnFrame() override;

private:
    friend Reflection;

    /// Turns once a second.
    Ref<Transform> icon;
};
