#pragma once

#include "engine/core/Component.h"
#include "engine/core/OrderedMap.h"

#include <string>
#include <vector>

class LocalizedText;

/// A word on a card, and what it means.
class CardBattleCardTip : public Component {
public:
    void SetInfo(const std::string& titleKey, const std::string& infoKey);

private:
    friend Reflection;
    Ref<LocalizedText> titleText;
    Ref<LocalizedText> infoText;
};

/// Explains the words on a card, beside it.
class CardBattleCardDescription : public Component {
public:
    /// Keys of words, and of what they mean.
    void Show(const OrderedMap<std::string, std::string>& tips);

private:
    friend Reflection;
    Ref<CardBattleCardTip> sampleCardTip; ///< switched off
    std::vector<Ref<CardBattleCardTip>> cardTips;
};
