/*
 * Replaces the donation totals with a full answer, or books a donation locally for both sides.
 * Player IDs are lowercased in both paths, so that an entry from the server and one from an action
 * meet under the same key.
 */
#include "store/slices/GuildDonationsStateReducer.h"

#include "engine/data/Letters.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"
#include "store/config/RemoteConfigRoot.h"

SLICE(GuildDonationsStateReducer, GetGuildDonations);

GuildDonationsStateReducer::Value GuildDonationsStateReducer::Next(const Value& old, StoreAction& action) {
    if (action.Is(StoreActionType::Guild_GetAllDonations)) {
        const auto next = Parse(action.answer);
        if (!next) return old;
        for (PlayerCurrencies& one : next->items) one.clientID = Letters::Lower(one.clientID);
        next->updatedAt = Date::Now();
        return next;
    }
    if (!action.Is(StoreActionType::Guild_Donate)) return old;
    const auto currency = action.Get<std::string>("currency");
    const int* amountPerGift = RemoteConfigRoot::Current().guild.donationAmounts.Find(currency);
    // Zero would be the divisor below.
    if (!amountPerGift || *amountPerGift == 0) return old;
    // Converts the amount into a number of gifts: with 50 per gift, an amount of 100 counts as 2.
    // Integer division drops a remainder.
    const int giftCount = action.Get<int>("amount") / *amountPerGift;
    const auto next = std::make_shared<PlayerCurrencyCache>(*old);
    const std::string me = Letters::Lower(GameServerAPI::Store()->GetLoginData()->userId);
    const std::string receiver = Letters::Lower(action.Get<std::string>("receiver"));
    next->GetOrCreate(receiver).GetOrCreate(currency).txIn += giftCount;
    next->GetOrCreate(me).GetOrCreate(currency).txOut += giftCount;
    return next;
}
