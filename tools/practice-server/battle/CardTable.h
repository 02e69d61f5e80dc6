#pragma once

#include "BattleState.h"

#include <boost/json/fwd.hpp>

#include <map>
#include <string>

/// The cards' abilities, read from the tables that also have the clients' texts.
class CardTable {
public:
    struct Ability {
        Card card;
        std::string effect; // the name of the card's icon
        int amount = 0;     // the first number in its description
    };

    CardTable(const boost::json::object& creatures, const boost::json::object& slimes);

    /// Returns the card with this name, owned by `fighter`. Throws if there is none, as for the classes that
    /// can't battle yet.
    Card MakeCard(const std::string& name, int fighter) const;

    const Ability& FindAbility(const Card& card) const { return abilities.at(card.id & ~ownerBits); }
    static int GetOwner(const Card& card) { return (card.id & ownerBits) >> 8; }

private:
    void Read(const boost::json::object& table);

    static constexpr int ownerBits = 0xF00;
    std::map<int, Ability> abilities; // by card id, without the owner
};
