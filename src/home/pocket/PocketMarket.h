#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Task.h"
#include "models/economy/MarketOrder.h"

#include <string>
#include <vector>

/// Finds and buys Vexos that have the cards of a combo. The Lua programs of ScriptPocket read the offers with
/// orvoGetListingVexo.
class PocketMarket : public Object {
public:
    enum class Outcome { Found, Failed, Stopped };

    /// Searches for Vexos with these cards. A new search stops the previous one.
    Task<Outcome> FindSimilar(std::vector<std::string> cards);
    /// Makes the running search return Outcome::Stopped.
    void StopSearch() { ++latestSearch; }
    /// Buys an offer after asking the player. `onSent` gets the id of the request to the wallet.
    void BuyListing(int index, Callback<const std::string&, const VexoBrief&> onSent) const;
    /// The cards of the last search.
    const std::vector<std::string>& GetWantedCards() const { return wantedCards; }
    /// The same cards as a text for analytics; see DuviCombos::GetComboString.
    std::string GetLastCombo() const;

    int OrvoGetListingVexoCount() const { return static_cast<int>(offers.size()); }
    Json OrvoGetListingVexo(int index) const;

private:
    const VexoBrief* Find(int index) const;

    std::vector<VexoBrief> offers;
    std::vector<std::string> wantedCards;
    int latestSearch = 0;
};
