#pragma once

#include "engine/core/Component.h"

class AlertNumberController;
class TimeLeft;

/// The home screen's button for the lucky wheel, with a dot while the wheel can be spun, and the time until
/// midnight. Once per run of the app, it opens the wheel by itself if the first spin of the day is available.
/// New players choose their team first.
class WheelButton : public Component {
public:
    /// Whether the wheel has opened by itself since the app started.
    static inline bool firstTimeShown = false;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    friend Reflection;

    void Load();
    void Setup();
    bool IsInFront() const;

    Ref<AlertNumberController> notify;
    Ref<TimeLeft> timer;
    bool isAboutToOpen = false;
};
