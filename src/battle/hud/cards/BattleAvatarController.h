#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;
class RectTransform;

/// The face of a fighter beside its cards, with its place in the order of speed.
class BattleAvatarController : public Component {
public:
    /// Once. Allies look to the right.
    void SetInfo(const std::string& fighterId, const std::string& customGenes, bool isAlly);
    /// From 1; 0 for a fighter who has no place yet.
    void SetOrder(int order);

private:
    friend Reflection;

    Ref<RectTransform> avatarHolder;
    Ref<Label> orderText;
};
