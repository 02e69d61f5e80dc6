/*
 * Shows one tip for each entry of a map of text keys. The description activates itself and passes
 * its template, the map and the stored views to ShowCachedViews, whose callback fills a tip
 * through SetInfo.
 */
#include "battle/hud/cards/CardBattleCardDescription.h"

#include "app/util/CommonUtil.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "localization/LocalizedText.h"

REFLECT(CardBattleCardTip, Component) {
    FIELDS(titleText, infoText);
}
REFLECT(CardBattleCardDescription, Component) {
    FIELDS(sampleCardTip);
}

void CardBattleCardTip::SetInfo(const std::string& titleKey, const std::string& infoKey) {
    titleText->SetLocalization(titleKey);
    infoText->SetLocalization(infoKey);
}

void CardBattleCardDescription::Show(const OrderedMap<std::string, std::string>& tips) {
    GetObject()->SetActive(true);
    // An entry's key becomes the title, and its value the explanation.
    CommonUtil::ShowCachedViews<CardBattleCardTip>(
        sampleCardTip, tips, cardTips,
        [](CardBattleCardTip& view, const auto& tip) { view.SetInfo(tip.first, tip.second); });
}
