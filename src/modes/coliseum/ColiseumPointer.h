#pragma once

#include "engine/core/Component.h"

/// A mark on a cursed creature or card. It shows whether the player has chosen a replacement.
class ColiseumPointer : public Component {
public:
    enum class State {
        Pending,
        Ready,
        ReadySame ///< the player has chosen the card that the creature had before
    };

    void SetReady(State state);

private:
    friend Reflection;

    Ref<SceneObject> goPending;
    Ref<SceneObject> goReady;
    Ref<SceneObject> goReadySame;
};
