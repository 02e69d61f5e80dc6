#pragma once

#include "engine/core/Component.h"

#include <string>

class BattleAvatarController;
class CommonCard;
class Label;

/// The cards that one fighter is going to play this round, below its face.
class CardPickingSlot : public Component {
public:
    void SetInfo(const std::string& fighterId, const std::string& customGenes, bool isAlly);
    void SetOrder(int order);
    void AddCard(CommonCard& view);

    // Called by the layout's button
    void RequestUndo();

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    friend Reflection;

    void ShowEmptyCard(const std::string& fighterId, bool isShown);

    Ref<SceneObject> root; ///< the parent of the face
    Ref<SceneObject> itemHolder;
    Ref<SceneObject> emptyCard; ///< marks the place of the card that the player is focusing
    Ref<SceneObject> undoButton;
    Ref<SceneObject> temporaryDamage;
    Ref<Label> temporaryDamageText;
    float itemHeight = 36; ///< the visible part of a card below the next one

    Ref<BattleAvatarController> battleAvatar;
    std::string vexoId;
    bool isAlly = false;
    bool canUndo = false;
    bool isPulledUp = false; ///< whether the stack is moved up behind the face
};
