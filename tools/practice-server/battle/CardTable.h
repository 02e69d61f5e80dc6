#pragma once

#include "BattleState.h"

#include <boost/json/fwd.hpp>

#include <map>
#include <string>

/// What cards can do, read from the tables that the clients' texts come from.
class CardTable {
public:
    struct Ability {
        Card card;
        std::string effect; // a card bears the icon of what it does besides attacking
        int amount = 0;     // the first number in its description
    };

    CardTable(const boost::json::object& creatures, const boost::json::object& slimes);

    /// The card of this name in the hands of a fighter. Creatures of the later classes can't fight yet.
    Card MakeCard(const std::string& name, int fighter) const;

    const Ability& FindAbility(const Card& card) const { return abilities.at(card.id & ~ownerBits); }
    static int GetOwner(const Card& card) { return (card.id & ownerBits) >> 8; }

private:
    void Read(const boost::json::object& table);

    static constexpr int ownerBits = 0xF00;
    std::map<int, Ability> abilities; // by the cards' ids, without their owners
};
