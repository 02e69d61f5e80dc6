/*
 * Searches the marketplace for Vexos with given cards and keeps one page of results for display
 * and purchase. FindSimilar turns the cards into query criteria, waits for the gateway and refills
 * offers; the other methods address an offer by its index in that list. Searches can overlap, so
 * each takes a number from latestSearch, and just the newest may change the offers.
 */
#include "home/pocket/PocketMarket.h"

#include "app/util/FormatUtil.h"
#include "economy/wallet/TokenPurchase.h"
#include "engine/core/Reflect.h"
#include "localization/texts/WalletTexts.h"
#include "models/creatures/PartsData.h"
#include "store/GameServerAPI.h"
#include "store/actions/GatewayConfig.h"
#include "ui/creatures/HomeVexoGxpBar.h"
#include "ui/framework/ToastHelper.h"

#include <fmt/format.h>

#include <algorithm>

REFLECT(PocketMarket, Object) {
    METHOD(OrvoGetListingVexoCount).Open();
    METHOD(OrvoGetListingVexo).Named("index").Open();
}

static constexpr int pageSize = 28;

/// Writes the cards' parts as the gateway expects them.
static std::string WriteCriteria(const std::vector<std::string>& cards) {
    std::string parts;
    for (std::size_t i = 0; i < cards.size(); ++i) {
        const PartData* part = PartsData::GetByAbilityId(cards[i]);
        if (!part) continue;
        if (i > 0) parts += ", "; // even if the first card has no part: the gateway expects that comma
        parts += fmt::format("\"{}\"", part->partId);
    }
    // Doubled braces are fmt's way to write single ones. Parts a and b become parts: ["a", "b"]
    // within one pair of braces.
    return fmt::format("{{\nparts: [{}]\n\n}}", parts);
}

Task<PocketMarket::Outcome> PocketMarket::FindSimilar(std::vector<std::string> cards) {
    const int number = ++latestSearch;
    // The wanted cards change at once, but the offers stay those of the previous search until a
    // new answer arrives, and also if the search fails.
    wantedCards = std::move(cards);
    constexpr int firstOffer = 0;
    const auto asking = GameServerAPI::DispatchAsync(
        GatewayConfig::QueryMarketplace(WriteCriteria(wantedCards), firstOffer, pageSize));
    const ActionPtr answer = co_await asking;
    // If search 2 starts while search 1 waits, latestSearch is 2 when search 1 resumes, so it
    // leaves without touching the offers. StopSearch has the same effect. This check must stay
    // ahead of the error check, or a stopped search would report Failed.
    if (number != latestSearch) co_return Outcome::Stopped;
    if (answer->error) {
        Log::Error("Can't search the market: {}", answer->error->errorMessage);
        co_return Outcome::Failed;
    }
    offers.clear();
    for (const Json& item : answer->answer["data"]["vexos"]["results"].Items()) {
        VexoBrief vexo = VexoBrief::FromJson(item);
        // Of several results with the same id, the first is kept.
        if (std::ranges::find(offers, vexo.vexoId, &VexoBrief::vexoId) == offers.end())
            offers.push_back(std::move(vexo));
    }
    std::vector<int> ids;
    for (const VexoBrief& vexo : offers) ids.push_back(FormatUtil::ParseInt(vexo.vexoId));
    HomeVexoGxpBar::FetchUnknown(ids); // their pictures show the level
    Log::Info("total vexo: {}", offers.size());
    co_return Outcome::Found;
}

const VexoBrief* PocketMarket::Find(int index) const {
    // The pointer is valid only until a search refills the offers.
    return index >= 0 && index < OrvoGetListingVexoCount() ? &offers[static_cast<std::size_t>(index)]
                                                           : nullptr;
}

std::string PocketMarket::GetLastCombo() const {
    std::string text;
    for (const std::string& card : wantedCards) text += card + ",";
    return text;
}

void PocketMarket::BuyListing(int index, Callback<const std::string&, const VexoBrief&> onSent) const {
    const VexoBrief* vexo = Find(index);
    if (!vexo) return;
    if (!vexo->order) {
        Log::Error("Invalid order");
        return ToastHelper::Show(LocText::Wallet::NotForSale());
    }
    // The offer is copied, since another search may have replaced the list by the time the player
    // has answered.
    const auto onAsked = [bought = *vexo, onSent](const std::string& state) { onSent(state, bought); };
    TokenPurchase::BuyVexo(vexo->vexoId, *vexo->order, onAsked);
}

Json PocketMarket::OrvoGetListingVexo(int index) const {
    const VexoBrief* vexo = Find(index);
    if (!vexo) return nullptr;
    return {{"vexoId", vexo->vexoId},
            {"lvl", vexo->lvl},
            {"breadCount", vexo->breadCount},
            {"ethPrice", vexo->GetEthPrice()},
            {"usdPrice", vexo->GetUsdPrice()}};
}
