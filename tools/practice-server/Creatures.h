#pragma once

#include <boost/json/fwd.hpp>

#include <cstdint>
#include <string>
#include <vector>

class World;
struct Stats;

namespace json = boost::json;

/// Creatures are written in creatures.json by the names of their parts; the client gets them as genes.
namespace Creatures {

/// None when there is no such creature.
const json::object* Find(World& world, std::int64_t id);

/// The wallet that holds it: its owner's first one, unless he has moved it.
std::string GetWallet(const json::object& creature);
/// Refuses when it lies in another wallet.
json::object& FindOwned(World& world, const std::string& id, const std::string& wallet);
/// To somebody whom the game knows.
void Transfer(World& world, const std::string& id, const std::string& from, const std::string& to);

/// His own, unless somebody has borrowed them, and those that others or his guild have lent him.
bool MayUse(World& world, const std::string& player, const json::object& creature);

/// Whether a search finds it: VexoFilterQuery tells what clients ask for. What the search lacks doesn't
/// matter.
bool Matches(const json::object& creature, const json::object& search);

// Where a part has grown, a team's options say which of its two cards is taken: 1 for the second.

/// The 512 bits of a creature as "0x" and 128 digits; with options it looks like its cards.
std::string Genes(const json::object& creature, const json::object* options = nullptr);

/// The ids of its cards: "plant-mouth-02". Without options all are the first ones.
std::vector<std::string> Cards(const json::object& creature, const json::object* options = nullptr);

/// As its page shows them.
Stats GetStats(const json::object& creature);

/// What a victory teaches it, by which it may reach the next level. The result is less, down to nothing, when
/// it has learned what a day allows.
std::int64_t GainExp(World& world, std::int64_t id);

/// All that any of the client's queries selects of a creature.
json::object Describe(World& world, const json::object& creature);

} // namespace Creatures
