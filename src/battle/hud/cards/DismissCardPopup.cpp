/*
 * Collects the cards the player has to give up and sends their ids off in one event. Begin opens
 * the window with the required number, AddCard takes cards in, and OnFrame keeps the row, the hint
 * and the button in step with them. The children of itemHolder are the only record of what was
 * picked, so a card that is moved elsewhere counts as missing again.
 */
#include "battle/hud/cards/DismissCardPopup.h"

#include "app/util/FormatUtil.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/hud/cards/CardFan.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/LocalizedText.h"
#include "ui/cards/CommonCard.h"

#include <algorithm>
#include <string>
#include <vector>

REFLECT(DismissCardPopup, Component) {
    FIELDS(window, itemHolder, hintText, timeText, submitButton);
    METHODS(Submit);
}

void DismissCardPopup::OnCreated() {
    Abort();
    BattleEventBus::AddListener(BattleEventId::OnBeginDissmissCards, this, &DismissCardPopup::Begin);
}

void DismissCardPopup::Begin(int count) {
    requireDismissCards = count;
    timeText->GetObject()->SetActive(false);
    window->SetActive(true);
}

void DismissCardPopup::SetRemainTime(int seconds) {
    timeText->GetObject()->SetActive(true);
    timeText->SetText(FormatUtil::FormatDuration(seconds));
}

void DismissCardPopup::Abort() {
    window->SetActive(false);
}

int DismissCardPopup::CountMissing() const {
    // With 3 required and 1 here, 2 are missing. With 5 here the result is 0 instead of -2, and
    // Submit sends all 5.
    return std::max(requireDismissCards - static_cast<int>(itemHolder->GetChildren().size()), 0);
}

void DismissCardPopup::AddCard(const BattleCardInfo&, CommonCard& view, const Vec2* from) {
    view.GetObject()->SetParent(itemHolder, false);
    view.GetRectTransform()->SetAnchoredPosition({});
    // Set after the anchored position, so that the card starts where it was and AutoReturn brings
    // it to its place.
    if (from) view.GetRootTransform()->SetPosition(*from);
    view.AutoReturn();
}

void DismissCardPopup::OnFrame() {
    if (!window->IsActive()) return;
    constexpr float cardWidth = 84;
    const float width = itemHolder->GetRectTransform()->GetSize().x - cardWidth;
    CardFan::Arrange(*itemHolder, width, cardWidth);
    const int missing = CountMissing();
    if (missing == lastMissing) return;
    // Starts at -1, which CountMissing never returns, so the first visible frame fills in the hint
    // and the button.
    lastMissing = missing;
    hintText->GetObject()->SetActive(missing > 0);
    hintText->SetTokens({std::to_string(missing)});
    submitButton->SetInteractable(missing == 0);
}

void DismissCardPopup::Submit() {
    if (CountMissing() > 0) return;
    std::vector<std::string> cards;
    for (const SceneObject* card : itemHolder->GetChildren())
        cards.push_back(Inside<CommonCard>(*card).GetCardId());
    // Dispatched before the popup closes, because the cards are only animated while they are visible.
    BattleEventBus::Dispatch(BattleEventId::OnSubmitDissmissCards, cards);
    Abort();
}
