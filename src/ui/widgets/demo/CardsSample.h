#pragma once

#include "engine/core/Component.h"
#include "engine/ui/PointerEvents.h"

class BalloonTextController;

/// Fills the scene widgets/Cards, in which cards and what belongs to them can be tried. The game never opens
/// it.
class CardsSample : public Component {
public:
    void OnChosen(int index);

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void ShowCards();
    void ShowGoods();
    void ShowParts();

    Ref<SceneObject> bigCards;
    Ref<SceneObject> normalCards;
    Ref<SceneObject> smallCards;
    Ref<SceneObject> prices;
    Ref<SceneObject> rewards;
    Ref<SceneObject> parts;
    Ref<SceneObject> partCards;
    Ref<SceneObject> classes;
    Ref<BalloonTextController> balloon;
};

/// Lets the player take the card on its object, as he does in a battle.
class CardDragSample : public Component, public IDrag {
public:
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
};
