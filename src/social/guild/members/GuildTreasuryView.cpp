/*
 * Divides an entered amount of one treasury currency equally among selected members. The selection
 * is kept as ids in `selected`, apart from the reusable rows, and GetReceivers narrows it to the
 * members shown. The labels, the question and the request are all built from GetReceivers and
 * GetShare, so they agree with each other. `viewData` holds the currency with its balance, which
 * OnTreasuryLoaded replaces after a refresh or a transfer.
 */
#include "social/guild/members/GuildTreasuryView.h"

#include "app/text/RichText.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/data/Letters.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "localization/LocText.h"
#include "models/LoginData.h"
#include "social/guild/members/GuildMemberList.h"
#include "social/guild/members/GuildMemberView.h"
#include "store/GameServerAPI.h"
#include "store/actions/GuildActions.h"
#include "store/actions/ShopActions.h"
#include "store/actions/StoreActionType.h"
#include "ui/framework/ToastHelper.h"
#include "ui/goods/CurrencyAmountSelector.h"

#include <algorithm>
#include <cmath>

REFLECT(GuildTreasuryView, BaseUIView) {
    FIELDS(members, toggleAll, tmpTitle, tmpSubtitle, tmpSelected, tmpEnterAmount, tmpEachReceive,
           amountSelector, buttonTransfer);
    METHODS(UpdateUI, OnMemberSelectedAll, ClickTransfer);
}

void GuildTreasuryView::OnCreated() {
    members->onRowFilled.Add(this, &GuildTreasuryView::FillRow);
    // A tap anywhere on the row clicks its toggle, so that the toggle's handler remains the one
    // place where a single member is selected.
    members->onClick.Add(this, [](const GuildMemberView* row) { Inside<Toggle>(*row).Click(); });
    // Receivers are counted among the members shown, so the totals are worked out again whenever
    // the list reports a new order.
    members->onSorted.Add(this, &GuildTreasuryView::UpdateUI);
}

void GuildTreasuryView::OnBeforeShow(const GuildTreasuryViewData& data) {
    viewData = data;
    // This comes before UpdateCurrency, which ends in UpdateUI and would otherwise count the
    // selection from the last time the view was open.
    selected.clear();
    UpdateCurrency();
    members->Setup();
}

void GuildTreasuryView::OnRefresh() {
    members->Refresh();
    ReadTreasury();
}

/// Returns the text for this currency. `what` is the middle part of its key.
static std::string GetText(const char* what, const CurrencyAmount& currency) {
    return LocText::Get(std::string("guild.treasury.") + what + "_" + currency.ToDisplay().id);
}

void GuildTreasuryView::UpdateCurrency() {
    tmpTitle->SetText(GetText("title", viewData.currency));
    tmpSubtitle->SetText(GetText("subtitle", viewData.currency));
    tmpEnterAmount->SetText(GetText("enter_amount", viewData.currency));
    // Setting up the selector again discards the amount entered, so this should run only for a new
    // currency or balance.
    amountSelector->Setup(viewData.currency);
    UpdateUI();
}

void GuildTreasuryView::FillRow(const GuildMemberView* row) {
    auto& toggle = Inside<Toggle>(*row);
    // Rows are reused, so the toggle may still show another member's state and carry the handler
    // of an earlier filling. The value is set silently to keep that handler from running, and Set
    // then replaces it.
    toggle.SetValueSilently(selected.contains(row->GetId()));
    const auto onToggled = [this, row](bool isOn) {
        Select(row->GetId(), isOn);
        UpdateUI();
    };
    toggle.onValueChanged.Set(this, onToggled);
}

void GuildTreasuryView::Select(const std::string& clientID, bool isSelected) {
    if (isSelected) {
        selected.insert(clientID);
    } else {
        selected.erase(clientID);
    }
}

void GuildTreasuryView::OnMemberSelectedAll(bool isSelected) {
    // Members hidden by the search keep their state. Filling the rows again brings their toggles
    // in line with `selected`.
    for (const GuildMember& member : members->GetShown()) Select(member.clientID, isSelected);
    members->Fill();
}

std::vector<std::string> GuildTreasuryView::GetReceivers() const {
    std::vector<std::string> receivers;
    // Hidden members are skipped but stay in `selected`, so they count again once the search shows
    // them. The receivers are in the order of the list.
    for (const GuildMember& member : members->GetShown()) {
        if (selected.contains(member.clientID)) receivers.push_back(member.clientID);
    }
    return receivers;
}

CurrencyAmount GuildTreasuryView::GetShare(std::size_t receivers) const {
    CurrencyAmount share = amountSelector->GetValue();
    // Rounding down keeps the total within the entered amount: 100 units for 3 receivers give 33
    // each, and 1 unit is left. Without receivers the share is 0, which avoids a division by zero.
    share.amount = receivers > 0 ? std::floor(share.amount / static_cast<double>(receivers)) : 0;
    // The request sends the amount as an int. Larger amounts are limited to the highest int.
    return {.id = share.id, .amount = static_cast<double>(share.AmountInt())};
}

void GuildTreasuryView::UpdateUI() {
    static constexpr LocText::Text chosen{"locid.guild.treasury.selected", "Selected: {N}/{N}"},
        each{"locid.guild.treasury.each", "Each member receives {N}"};
    const std::size_t count = GetReceivers().size();
    const std::size_t shown = members->GetShown().size();
    tmpSelected->SetText(chosen({static_cast<int>(count), static_cast<int>(shown)}));
    // Set silently, so that updating the toggle doesn't select or clear everybody. An empty list
    // would also satisfy 0 == 0, hence the check for at least one receiver.
    toggleAll->SetValueSilently(count > 0 && count == shown);

    const CurrencyAmount share = GetShare(count);
    const std::string id = share.ToDisplay().id;
    const std::string amount = share.ToText() + " " + LocText::Get("locid.reward." + id, Letters::Upper(id));
    tmpEachReceive->SetText(each({RichText::Color(amount, "positive-dark")}));
    // This looks at the entered amount, not at the share. With 2 units for 3 receivers the button
    // works, but the share is 0 and ClickTransfer answers with the message about invalid input.
    buttonTransfer->SetInteractable(count > 0 && amountSelector->GetValue().amount > 0);
}

void GuildTreasuryView::ClickTransfer() {
    const std::vector<std::string> receivers = GetReceivers();
    const CurrencyAmount share = GetShare(receivers.size());
    static constexpr LocText::Text invalid{"locid.guild.treasury.invalid", "Invalid input"},
        transfer{"locid.guild.treasury.transfer", "Share out"};
    if (share.amount <= 0) return ToastHelper::Show(invalid());
    std::string question = GetText("confirm_transfer_msg", share);
    question = Letters::Replace(question, "{n}", std::to_string(receivers.size()));
    question = Letters::Replace(question, "{a}", share.ToText());
    // Receivers and share are copied, so the transfer uses the numbers that the question showed,
    // even if the selection changes meanwhile.
    const auto onAnswer = [this, receivers, share](bool isSure) {
        if (isSure) Send(receivers, share);
    };
    UIManager::Instance()->ShowConfirmPopup(GetText("confirm_transfer_tit", share), question,
                                            {this, onAnswer}, {.confirmText = transfer()});
}

void GuildTreasuryView::Send(std::vector<std::string> receivers, const CurrencyAmount& share) {
    // Members may have left while the question was open.
    std::erase_if(receivers, [this](const std::string& id) { return !members->Find(id); });
    // The share is not worked out again for those who remain. If 3 members were to get 33 each and
    // one has left, the other two still get 33, as confirmed.
    if (receivers.empty()) return;
    const auto me = GameServerAPI::Store()->GetLoginData();
    // The player's own balances are loaded again after the transfer only if the player is among
    // the receivers.
    const bool paysMe = std::ranges::any_of(receivers, [&](const std::string& id) { return me->IsMe(id); });
    const auto onDone = [this, paysMe](const ActionPtr& action) {
        // Shows the new balance from the response at once, before the complete treasury has been
        // read.
        OnTreasuryLoaded(action);
        // The response may leave out other currencies, so the whole treasury has to be read. After an
        // incomplete response, `change` has already done that by calling its last argument.
        const bool wasIncomplete = action->needsReread;
        if (!wasIncomplete) ReadTreasury();
        if (paysMe) GameServerAPI::Dispatch(StoreActions::GetCurrencies());
    };
    change.Send(StoreActions::Guild_TreasuryTransfer(receivers, share.id, share.AmountInt()), {this, onDone},
                [this] { return ReadTreasury(); });
}

Task<bool> GuildTreasuryView::ReadTreasury() {
    return ServerChange::Ask(StoreActions::Guild_GetTreasury(), {this, &GuildTreasuryView::OnTreasuryLoaded});
}

/// The store doesn't contain the treasury, so this passes the new balances on to the guild's page.
void GuildTreasuryView::OnTreasuryLoaded(const ActionPtr& action) {
    // Without this check, a response that has no treasuries would look like an empty treasury and
    // set the balance to 0 below.
    if (action->error || action->answer["treasuries"].IsAbsent()) return;
    GuildTreasury treasury;
    JsonRecord::Fill(treasury, action->answer);
    // The response to a transfer may leave out other currencies.
    if (action->Is(StoreActionType::Guild_GetTreasury)) viewData.onUpdate(treasury);
    // A currency that is missing from the list counts as a balance of 0.
    const auto found = std::ranges::find(treasury.items, viewData.currency.id, &CurrencyAmount::id);
    const double balance = found == treasury.items.end() ? 0 : found->amount;
    if (balance == viewData.currency.amount) return; // keeps the amount that the player has entered
    viewData.currency.amount = balance;
    UpdateCurrency();
}
