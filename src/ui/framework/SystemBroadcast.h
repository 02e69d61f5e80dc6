#pragma once

#include "ui/framework/BaseUIView.h"

#include <deque>
#include <string>

class Label;
class RectTransform;

/// Messages that run across the screen, one after another. The view hides when there are no more.
class SystemBroadcast : public BaseUIView {
public:
    /// Queues the message `loopTime` times, but at least once. It crosses the screen in `duration` seconds.
    void ShowBroadcast(const std::string& message, double duration, int loopTime);

protected:
    void OnEnabled() override;
    void OnHided() override;

private:
    friend Reflection;

    struct Item {
        std::string message;
        double duration;
    };
    Routine Run();

    Ref<RectTransform> container;
    Ref<Label> txtMessage;
    std::deque<Item> items;
};
