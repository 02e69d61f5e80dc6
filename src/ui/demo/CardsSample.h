#pragma once

#include "engine/core/Component.h"
#include "engine/ui/PointerEvents.h"

/// Fills the page of the scene Widgets in which cards and what brings them can be tried.
class CardsSample : public Component {
protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void ShowCards();
    void ShowParts();

    Ref<SceneObject> bigCards;
    Ref<SceneObject> normalCards;
    Ref<SceneObject> smallCards;
    Ref<SceneObject> parts;
    Ref<SceneObject> partCards;
};

/// Lets the player take the card on its object, as he does in a battle.
class CardDragSample : public Component, public IDrag {
public:
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
};
