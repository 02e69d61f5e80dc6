#pragma once

#include "engine/core/Component.h"
#include "engine/ui/PointerEvents.h"

/// Fills the Widgets scene's page for trying out cards and the parts that give them.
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

/// Makes the card on its object draggable, as in a battle.
class CardDragSample : public Component, public IDrag {
public:
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
};
