/*
 * Fills the home screen's coliseum button from the store and opens the coliseum page on a tap.
 * Refresh switches between two layers: the fees of both modes without a session, or the wins and
 * losses of the running one. It sends no requests itself and relies on the followed data to be
 * called again.
 */
#include "modes/coliseum/HomeColiseumButton.h"

#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Letters.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/economy/CurrencyData.h"
#include "models/modes/ColiseumData.h"
#include "store/GameServerAPI.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ViewDoor.h"
#include "ui/goods/CurrencyView.h"

REFLECT(HomeColiseumButton, Component) {
    FIELDS(iconNormal, iconPremium, emptyLayer, ticketText, premiumTicketText, ongoingLayer, winText,
           loseMarks);
    METHODS(OnClick);
}

void HomeColiseumButton::OnFirstFrame() {
    // The currencies are followed as well, because the wording of a fee depends on the player's
    // balance.
    Follow<ColiseumData, CurrencyData>(this, &HomeColiseumButton::Refresh);
}

// A mode without a ticket hides its label. A balance equal to the price is enough: with a price of
// 50, a balance of 50 gives the active text and 49 the inactive one. The comparison uses the
// stored amounts, and only the text uses the converted one.
static void ShowFee(const Ref<Label>& text, const ColiseumData::TicketInfo* ticket) {
    text->GetObject()->SetActive(ticket);
    if (!ticket) return;
    const double price = ticket->nextSessionCost;
    const bool isAffordable = GameServerAPI::Store()->GetCurrencies()->GetAmount(ticket->currency) >= price;
    const CurrencyAmount shown = CurrencyAmount{CurrencyAmount::BaseId(ticket->currency), price}.ToDisplay();
    text->SetText(LocText::Format(isAffordable ? "locid.popup.coliseum.fee.join.active"
                                               : "locid.popup.coliseum.fee.join.inactive",
                                  {Letters::Upper(CurrencyView::ToString(shown))}));
}

void HomeColiseumButton::Refresh() {
    const auto session = GameServerAPI::Store()->GetColiseum();
    const bool isRunning = ColiseumStatus::HasSession(session->sessionStatus);
    // The premium icon needs a running premium session; in all other cases the normal one is
    // shown.
    const bool isPremium = isRunning && session->mode == ColiseumMode::premium;
    iconNormal->SetActive(!isPremium);
    iconPremium->SetActive(isPremium);
    emptyLayer->SetActive(!isRunning);
    ongoingLayer->SetActive(isRunning);
    if (!isRunning) {
        ShowFee(ticketText, session->ticketInfo.Find(ColiseumMode::normal));
        ShowFee(premiumTicketText, session->ticketInfo.Find(ColiseumMode::premium));
        return;
    }
    winText->SetText(std::to_string(session->win));
    const bool endsAtTwoLosses = session->version == "7-2"; // 7 wins or 2 losses
    const int maxLosses = endsAtTwoLosses ? 2 : 3;
    for (int i = 0; i < std::ssize(loseMarks); ++i) {
        const Ref<SceneObject>& mark = loseMarks[static_cast<std::size_t>(i)];
        // The mark and its parent are switched separately. In a "7-2" session with one loss and
        // three marks, the first mark is on, the first two places are visible and the third is
        // hidden.
        SceneObject* emptyPlace = mark->GetParent();
        mark->SetActive(i < session->lose);
        emptyPlace->SetActive(i < maxLosses);
    }
}

void HomeColiseumButton::OnClick() {
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:home-coliseum"));
    ViewDoor::OpenPage(ViewNames::Coliseum);
}
