#pragma once

#include "engine/core/Callback.h"
#include "ui/framework/BaseUIView.h"

class Transform;

/// The sign that the player has to wait. It can end by itself; see UIManager::ShowLoading.
class SystemLoadingView : public BaseUIView {
public:
    /// With a time-out it hides itself after so many seconds and then calls back; without, it calls back now.
    void Init(double timeOut, Callback<BaseUIView*> completed);

protected:
    void OnFrame() override;

private:
    friend Reflection;

    /// Turns once a second.
    Ref<Transform> icon;
    double endTime = 0;
    Callback<BaseUIView*> onLoadingCompleted;
};
