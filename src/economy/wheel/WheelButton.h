#pragma once

#include "engine/core/Component.h"

class AlertNumberController;
class TimeLeft;

/// The home's entry to the lucky wheel: a dot while it can be spun, and how long today's wheel lasts. Once in
/// a run it opens the wheel by itself, when today's first spin waits. A newcomer chooses his team before.
class WheelButton : public Component {
public:
    /// In this run it was.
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
