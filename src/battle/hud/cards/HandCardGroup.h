#pragma once

#include "engine/core/Component.h"

#include <string>

class BattleAvatarController;

/// One fighter's cards in a hand, fanned out next to its face.
class HandCardGroup : public Component {
public:
    void Setup(const std::string& fighterId, const std::string& customGenes, bool isAlly);

    const std::string& GetGroupId() const { return groupId; }
    SceneObject* GetCardContainer() const { return itemHolder; }
    int GetCardCount() const;
    void SetOrder(int order);

    /// Moves the group to its place in the hand. `anchorX` is its centre as a share of the hand's width.
    void AlignTo(float anchorX, float width);

protected:
    void OnFrame() override;

private:
    friend Reflection;

    struct Placement {
        float anchorX = 0;
        float width = 0;
    };

    Ref<BattleAvatarController> battleAvatar;
    Ref<SceneObject> itemHolder;

    std::string groupId;
    Placement start, current, target;
    float steerGroupTime = -1; ///< seconds left of the movement; 0 or less at rest
};
