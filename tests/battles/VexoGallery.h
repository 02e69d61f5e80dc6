#pragma once

#include "engine/core/Object.h"

class SceneObject;

/// Shows many different creatures, one screenful after another, as if a player scrolled through a list.
class VexoGallery {
public:
    explicit VexoGallery(int count)
        : left(count) {}

    /// Called once per frame. Returns false when all have been shown.
    bool Step();

private:
    void ShowNext();

    int left;
    Ref<SceneObject> list;
};
