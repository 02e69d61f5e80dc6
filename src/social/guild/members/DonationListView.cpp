/*
 * Fills a member list with gift buttons for one currency and sends the gifts. Setup hides the
 * buttons until SetDonationsKnown says that today's numbers can be used. When the list fills a
 * row, FillRow hands the balance, the cap and the receiver's pending change to the row's
 * GuildMemberDonationView, whose onDonate leads back to Donate. Changes in the store and in a
 * pending gift both end in members->Fill(), which computes the rows anew.
 */
#include "social/guild/members/DonationListView.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Label.h"
#include "localization/texts/GuildTexts.h"
#include "models/LoginData.h"
#include "models/economy/CurrencyData.h"
#include "models/economy/PlayerCurrencyCache.h"
#include "social/guild/members/GuildMemberDonationView.h"
#include "social/guild/members/GuildMemberList.h"
#include "social/guild/members/GuildMemberSorter.h"
#include "social/guild/members/GuildMemberView.h"
#include "store/GameServerAPI.h"
#include "store/actions/GuildActions.h"
#include "store/actions/ShopActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/Follow.h"
#include "ui/goods/CurrencyView.h"

#include <fmt/format.h>

REFLECT(DonationListView, BasePage) {
    FIELDS(currency, members, balanceView, tmpCap);
}

void DonationListView::OnCreated() {
    // The sorter looks up gifts by currency, so it needs this tab's currency before the rows are
    // sorted by donations.
    Inside<GuildMemberSorter>(*members).currency = currency;
    members->onRowFilled.Add(this, &DonationListView::FillRow);
}

void DonationListView::OnFirstFrame() {
    Follow<CurrencyData, PlayerCurrencyCache>(this, &DonationListView::Refresh);
}

void DonationListView::Setup() {
    areDonationsKnown = false;
    members->Setup();
}

void DonationListView::SetDonationsKnown(bool value) {
    areDonationsKnown = value;
    members->Fill();
}

static int GetDailyLimit(const std::string& currency) {
    return CommonExtensions::GetOrDefault(RemoteConfigRoot::Current().guild.donationOutCaps, currency);
}

static int CountMyGifts(const std::string& currency) {
    const auto store = GameServerAPI::Store();
    return store->GetGuildDonations()->Get(store->GetLoginData()->userId, currency).txOut;
}

// Compares numbers of gifts, not amounts of currency. With a limit of 5, the fifth gift reaches
// the cap, since 5 >= 5.
bool DonationListView::HasReachedCap() const {
    return CountMyGifts(currency) >= GetDailyLimit(currency);
}

static double GetBalance(const std::string& currency) {
    return GameServerAPI::Store()->GetCurrencies()->GetAmount(currency);
}

void DonationListView::Refresh() {
    balanceView->Setup(currency, GetBalance(currency));
    constexpr int noLimit = 9999;
    const int limit = GetDailyLimit(currency);
    const std::string used = fmt::format("{}/{}", CountMyGifts(currency), limit);
    // A limit of 9999 or more counts as unlimited and hides the label. With a limit of 20 and 3
    // gifts made, it shows "3/20".
    tmpCap->GetObject()->SetActive(limit < noLimit);
    tmpCap->SetText(Letters::Replace(LocText::Guild::DailyDonateCap(), "{d}", used));
    members->Fill();
}

void DonationListView::FillRow(const GuildMemberView* row) {
    auto& gifts = Inside<GuildMemberDonationView>(*row);
    // Rows are reused, so the buttons must be switched on as well as off here.
    gifts.GetObject()->SetActive(areDonationsKnown);
    if (!areDonationsKnown) return;
    gifts.onDonate.Set(this, &DonationListView::Donate);
    // The lookup with [] adds an idle change for a receiver who has none yet.
    gifts.Setup(row->GetId(), {.currency = currency,
                               .balance = GetBalance(currency),
                               .isAtCap = HasReachedCap(),
                               .isBusy = changes[row->GetId()].IsBusy()});
}

void DonationListView::Donate(const std::string& receiver, int amount) {
    const auto onDone = [](const ActionPtr& action) {
        // If the answer brings no balances, they are requested separately. Otherwise the player
        // would still see the balance from before the gift.
        const bool hasBalances = !action->answer["currencies"].Items().empty();
        if (!hasBalances) GameServerAPI::Dispatch(StoreActions::GetCurrencies());
    };
    const auto rereadGifts = [this] {
        std::vector<std::string> ids;
        // The ids are collected when this runs, not when the gift is sent, so they match the
        // list's members at that time.
        for (const GuildMember& member : members->GetAll()) ids.push_back(member.clientID);
        return ServerChange::Ask(StoreActions::Guild_GetAllDonations(ids));
    };
    // The reference stays valid while gifts to others add entries, because a std::map doesn't move
    // its elements.
    GuildChange& change = changes[receiver];
    // Set before Send, so that the rows can show the gift as pending from its start.
    change.onBusyChanged = {this, [this] { members->Fill(); }};
    change.Send(StoreActions::Guild_Donate(receiver, currency, amount), {this, onDone}, rereadGifts);
}
