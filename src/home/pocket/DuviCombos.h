#pragma once

#include "engine/core/Object.h"
#include "engine/data/Json.h"

#include <string>
#include <vector>

/// The strongest combos of cards, as a server has counted them: those that it wants to be seen first, one by
/// chance, then the others. Programs read them with orvoGetDuviMeta.
class DuviCombos : public Object {
public:
    DuviCombos();

    /// Which of them stand first, for the statistics: "2.-1.5".
    const std::string& GetSortingRule() const { return sortingRule; }
    /// None for a row that there isn't.
    const Json* Find(int row) const;
    /// The cards of a combo (0), or those of one of its two creatures.
    static std::vector<std::string> GetCards(const Json& combo, int fighterNumber);
    /// "beast-horn-02,bug-tail-04,"; for the statistics.
    std::string GetComboString(int row) const;

    int OrvoGetDuviMetaCount() const { return static_cast<int>(combos.size()); }
    Json OrvoGetDuviMeta(int index) const;

private:
    void AddSorted(const std::vector<Json>& items);

    std::vector<Json> combos;
    std::string sortingRule;
};
