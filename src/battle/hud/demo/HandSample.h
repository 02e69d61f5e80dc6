#pragma once

#include "engine/core/Component.h"

#include <string_view>

/// Shows a full hand and two large cards, all of one class. The right arrow key shows the next class.
class HandSample : public Component {
protected:
    void OnFirstFrame() override { ShowClass(0); }
    void OnFrame() override;

private:
    friend Reflection;

    void ShowClass(int index);
    void ShowLongestCards(std::string_view name) const;

    Ref<SceneObject> hand;
    Ref<SceneObject> focus;
    int currentClass = 0;
};
