#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;
class RectTransform;
class SkeletonFigure;

/// A fighter's face next to its cards, with its rank in the speed order.
class BattleAvatarController : public Component {
public:
    /// Call this only once. Allies face right. If the fighter's genes aren't known yet, the face appears as
    /// soon as they are.
    void SetInfo(const std::string& fighterId, const std::string& customGenes, bool isAlly);
    /// `order` starts at 1; 0 hides it.
    void SetOrder(int order);

private:
    friend Reflection;

    void CreateFace();

    std::string figureAddress;
    Ref<RectTransform> avatarHolder;
    Ref<Label> orderText;
    Ref<SkeletonFigure> face;
};
