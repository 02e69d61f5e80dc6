#pragma once

#include "engine/core/Component.h"

/// Shows that something is still on its way: its child "Icon" turns once a second.
/// UIHelper::New("LoadingCircle") makes one for a list or a panel.
class LoadingCircle : public Component {
protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    Ref<RectTransform> icon;
};
