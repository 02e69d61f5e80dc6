#pragma once

#include "engine/core/Callback.h"
#include "ui/framework/BaseUIView.h"

class Transform;

/// The loading indicator. It can have a time-out; see UIManager::ShowLoading.
class SystemLoadingView : public BaseUIView {
public:
    /// With a time-out, the view hides after `timeOut` seconds and then calls `completed`. Without one,
    /// `completed` is called at once.
    void Init(double timeOut, Callback<BaseUIView*> completed);

protected:
    void OnFrame() override;

private:
    friend Reflection;

    /// Rotates once per second.
    Ref<Transform> icon;
    double endTime = 0;
    Callback<BaseUIView*> onLoadingCompleted;
};
