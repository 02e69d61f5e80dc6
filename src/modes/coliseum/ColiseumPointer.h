#pragma once

#include "engine/core/Component.h"

/// A mark on a cursed creature or card: whether the player has chosen what takes its place.
class ColiseumPointer : public Component {
public:
    enum class State {
        Pending,
        Ready,
        ReadySame ///< It is the card that the creature had before.
    };

    void SetReady(State state);

private:
    friend Reflection;

    Ref<SceneObject> goPending;
    Ref<SceneObject> goReady;
    Ref<SceneObject> goReadySame;
};
