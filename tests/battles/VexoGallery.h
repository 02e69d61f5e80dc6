#pragma once

#include "engine/core/Object.h"

class SceneObject;

/// Shows creatures that all look different, a screen full of them after the other, as somebody who scrolls
/// through a long list.
class VexoGallery {
public:
    explicit VexoGallery(int count)
        : left(count) {}

    /// Once a frame. False when all have been seen.
    bool Step();

private:
    void ShowNext();

    int left;
    Ref<SceneObject> list;
};
