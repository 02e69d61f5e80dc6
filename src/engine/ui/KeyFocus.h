#pragma once

#include "engine/core/Callback.h"
#include "engine/graphics/InputEvent.h"

#include <vector>

class SceneObject;

/// Whom keys are meant for, as the event system sees it: the selected object, and for "back" whoever asked
/// for it last.
class KeyFocus {
public:
    /// None once it is switched off.
    SceneObject* GetSelected();
    void Select(SceneObject* object);

    void PushBackHandler(Callback<> action);
    void RemoveBackHandler(const Callback<>& action);

    /// Brings a key or a text to them. One that lacks a rest presses nothing where that matters; see
    /// EventSystem::AskForRest.
    void Handle(const InputEvent& event, bool lacksRest);

private:
    bool TellOfBack();

    Ref<SceneObject> selected;
    std::vector<Callback<>> backHandlers;
};
