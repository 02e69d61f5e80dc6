#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;
class RectTransform;
class SkeletonFigure;

/// The face of a fighter beside its cards, with its place in the order of speed.
class BattleAvatarController : public Component {
public:
    /// Once. Allies look to the right. Whose genes aren't known yet gets its face as soon as they are.
    void SetInfo(const std::string& fighterId, const std::string& customGenes, bool isAlly);
    /// From 1; 0 for a fighter who has no place yet.
    void SetOrder(int order);

private:
    friend Reflection;

    void CreateFace();

    std::string figureAddress; ///< of the figure
    Ref<RectTransform> avatarHolder;
    Ref<Label> orderText;
    Ref<SkeletonFigure> face;
};
