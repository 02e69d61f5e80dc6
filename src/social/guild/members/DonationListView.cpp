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
    Inside<GuildMemberSorter>(*members).currency = currency;
    members->onRow.Add(this, &DonationListView::ShowRow);
}

void DonationListView::OnFirstFrame() {
    Follow<CurrencyData, PlayerCurrencyCache>(this, &DonationListView::Refresh);
}

void DonationListView::Setup() {
    isKnown = false;
    members->Setup();
}

void DonationListView::SetKnown(bool value) {
    isKnown = value;
    members->Fill();
}

static int GetMostGifts(const std::string& currency) {
    return CommonExtensions::GetOrDefault(RemoteConfigRoot::Current().guild.donationOutCaps, currency);
}

static int CountMyGifts(const std::string& currency) {
    const auto store = GameServerAPI::Store();
    return store->GetGuildDonations()->Get(store->GetLoginData()->userId, currency).txOut;
}

bool DonationListView::IsAtCap() const {
    return CountMyGifts(currency) >= GetMostGifts(currency);
}

static double GetBalance(const std::string& currency) {
    return GameServerAPI::Store()->GetCurrencies()->GetAmount(currency);
}

void DonationListView::Refresh() {
    balanceView->Setup(currency, GetBalance(currency));
    constexpr int noLimit = 9999;
    const int most = GetMostGifts(currency);
    tmpCap->GetObject()->SetActive(most < noLimit);
    tmpCap->SetText(Letters::Replace(LocText::Guild::DailyDonateCap(), "{d}",
                                     fmt::format("{}/{}", CountMyGifts(currency), most)));
    members->Fill();
}

void DonationListView::ShowRow(const GuildMemberView* row) {
    auto& gifts = Inside<GuildMemberDonationView>(*row);
    gifts.GetObject()->SetActive(isKnown);
    if (!isKnown) return;
    gifts.onDonate.Set(this, &DonationListView::Donate);
    gifts.Setup(row->GetId(), {.currency = currency,
                               .balance = GetBalance(currency),
                               .isAtCap = IsAtCap(),
                               .isBusy = changes[row->GetId()].IsBusy()});
}

void DonationListView::Donate(const std::string& receiver, int amount) {
    const auto onDone = [](const ActionPtr& action) {
        if (action->answer["currencies"].Items().empty())
            GameServerAPI::Dispatch(StoreActions::GetCurrencies());
    };
    const auto rereadGifts = [this] {
        std::vector<std::string> ids;
        for (const GuildMember& member : members->GetAll()) ids.push_back(member.clientID);
        return ServerChange::Ask(StoreActions::Guild_GetAllDonations(ids));
    };
    GuildChange& change = changes[receiver];
    change.onBusyChanged = {this, [this] { members->Fill(); }};
    change.Send(StoreActions::Guild_Donate(receiver, currency, amount), {this, onDone}, rereadGifts);
}
