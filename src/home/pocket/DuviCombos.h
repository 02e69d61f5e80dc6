#pragma once

#include "engine/core/Object.h"
#include "engine/data/Json.h"

#include <string>
#include <vector>

/// The strongest card combos, from the server's statistics: first the two that the remote configuration
/// names, then a random one, then the others in the server's order. Programs read them with orvoGetDuviMeta.
class DuviCombos : public Object {
public:
    DuviCombos();

    /// The server's indices of the first three combos, for analytics. In "2.-1.5", the second is missing.
    const std::string& GetSortingRule() const { return sortingRule; }
    /// Null if there's no such row.
    const Json* Find(int row) const;
    /// Returns the combo's own cards, or those of one of its two best teammates if `fighterNumber` is 1 or 2.
    static std::vector<std::string> GetCards(const Json& combo, int fighterNumber);
    /// Returns the combo's cards for analytics, such as "beast-horn-02,bug-tail-04,".
    std::string GetComboString(int row) const;

    int OrvoGetDuviMetaCount() const { return static_cast<int>(combos.size()); }
    Json OrvoGetDuviMeta(int index) const;

private:
    void AddSorted(const std::vector<Json>& items);

    std::vector<Json> combos;
    std::string sortingRule;
};
