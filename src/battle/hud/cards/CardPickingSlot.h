#pragma once

#include "engine/core/Component.h"

#include <string>

class BattleAvatarController;
class CommonCard;
class Label;

/// The cards that one fighter is going to play, under its face.
class CardPickingSlot : public Component {
public:
    void SetInfo(const std::string& fighterId, const std::string& customGenes, bool isAlly);
    void SetOrder(int order);
    void AddCard(CommonCard& view);

    // For the layout's button
    void RequestUndo();

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    friend Reflection;

    void ShowEmptyCard(const std::string& fighterId, bool isShown);

    Ref<SceneObject> root; ///< of the face
    Ref<SceneObject> itemHolder;
    Ref<SceneObject> emptyCard; ///< where the card under the finger would go
    Ref<SceneObject> undoButton;
    Ref<SceneObject> temporaryDamage;
    Ref<Label> temporaryDamageText;
    float itemHeight = 36; ///< of a card, what is seen below the next one

    Ref<BattleAvatarController> battleAvatar;
    std::string vexoId;
    bool isAlly = false;
    bool canUndo = false;
    bool isPulledUp = false; ///< behind the face
};
