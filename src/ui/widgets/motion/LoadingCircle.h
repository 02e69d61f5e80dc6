#pragma once

#include "engine/core/Component.h"

/// Shows that something is still loading: its child "Icon" rotates once per second.
/// UIHelper::New("LoadingCircle") creates one for a list or a panel.
class LoadingCircle : public Component {
protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    Ref<RectTransform> icon;
};
