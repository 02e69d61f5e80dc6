#pragma once

#include "engine/core/Component.h"

#include <string_view>

/// A full hand and large cards over it, a class at a time. The right arrow key brings the next class.
class HandSample : public Component {
protected:
    void OnFirstFrame() override { ShowClass(0); }
    void OnFrame() override;

private:
    friend Reflection;

    void ShowClass(int index);
    void ShowFocus(std::string_view name) const;

    Ref<SceneObject> hand;
    Ref<SceneObject> focus;
    int currentClass = 0;
};
