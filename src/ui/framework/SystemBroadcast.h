#pragma once

#include "ui/framework/BaseUIView.h"

#include <deque>
#include <string>

class Label;
class RectTransform;

/// Messages that run across the screen one after another. It goes when there are none left.
class SystemBroadcast : public BaseUIView {
public:
    /// Queues the message, at least once. Each time it crosses the screen in so many seconds.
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
