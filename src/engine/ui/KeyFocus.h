#pragma once

#include "engine/core/Callback.h"
#include "engine/graphics/InputEvent.h"

#include <vector>

class SceneObject;

/// Delivers keys for the event system: to the selected object first, and Escape and "back" then to the
/// handler that was registered last.
class KeyFocus {
public:
    /// Null if the selected object has become inactive.
    SceneObject* GetSelected();
    void Select(SceneObject* object);

    void PushBackHandler(Callback<> action);
    void RemoveBackHandler(const Callback<>& action);

    /// Delivers a key or text. `isHasty` tells whether it came too soon to press a button that ignores
    /// hasty input; see EventSystem::BlockHastyInput.
    void Handle(const InputEvent& event, bool isHasty);

private:
    bool HandleBack();

    Ref<SceneObject> selected;
    std::vector<Callback<>> backHandlers;
};
