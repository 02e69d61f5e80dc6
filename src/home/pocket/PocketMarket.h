#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Task.h"
#include "models/economy/MarketOrder.h"

#include <string>
#include <vector>

/// Vexos for sale that have the cards of a combo. Programs read them with orvoGetListingVexo.
class PocketMarket : public Object {
public:
    enum class Outcome { Found, Failed, Stopped };

    /// Only the last search counts; it stops those before it.
    Task<Outcome> FindSimilar(std::vector<std::string> cards);
    /// Nobody waits for its answer any more.
    void StopSearch() { ++latestSearch; }
    /// Asks the player, who pays with his wallet. The event gets the wallet's question id.
    void BuyListing(int index, Callback<const std::string&, const VexoBrief&> onSent) const;
    /// The cards of the last search.
    const std::vector<std::string>& GetWantedCards() const { return wantedCards; }
    /// The same for the statistics.
    const std::string& GetLastCombo() const { return lastCombo; }

    int OrvoGetListingVexoCount() const { return static_cast<int>(offers.size()); }
    Json OrvoGetListingVexo(int index) const;

private:
    const VexoBrief* Find(int index) const;

    std::vector<VexoBrief> offers;
    std::vector<std::string> wantedCards;
    std::string lastCombo;
    int latestSearch = 0;
};
