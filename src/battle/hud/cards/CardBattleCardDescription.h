#pragma once

#include "engine/core/Component.h"
#include "engine/core/OrderedMap.h"

#include <string>
#include <vector>

class LocalizedText;

/// Explains one term on a card.
class CardBattleCardTip : public Component {
public:
    void SetInfo(const std::string& titleKey, const std::string& infoKey);

private:
    friend Reflection;
    Ref<LocalizedText> titleText;
    Ref<LocalizedText> infoText;
};

/// The explanations of a card's terms, shown next to it.
class CardBattleCardDescription : public Component {
public:
    /// `tips` has the text keys of the terms and of their explanations.
    void Show(const OrderedMap<std::string, std::string>& tips);

private:
    friend Reflection;
    Ref<CardBattleCardTip> sampleCardTip; ///< the template, which is inactive
    std::vector<Ref<CardBattleCardTip>> cardTips;
};
