#pragma once

#include <boost/json/fwd.hpp>

#include <cstdint>
#include <string>
#include <vector>

class World;
struct Stats;

namespace json = boost::json;

/// The creatures of the world. creatures.json names their parts; clients get them as genes.
namespace Creatures {

/// Returns null if there is no such creature.
const json::object* Find(World& world, std::int64_t id);

/// Returns the wallet that holds the creature: its owner's primary one, unless it was moved.
std::string GetWallet(const json::object& creature);
/// Throws if the creature is in another wallet.
json::object& FindOwned(World& world, const std::string& id, const std::string& wallet);
/// Throws if `to` isn't the wallet of a known player.
void Transfer(World& world, const std::string& id, const std::string& from, const std::string& to);

/// Players may use their own creatures that aren't lent out, and those lent to them by others or their guild.
bool MayUse(World& world, const std::string& player, const json::object& creature);

/// Returns whether the creature meets all criteria of a search. For the criteria see VexoFilterQuery.
bool Matches(const json::object& creature, const json::object& search);

// A grown part has two cards. A team's options say which one is used: 1 for the second.

/// Returns the 512 bits of a creature's genes as "0x" and 128 digits. With `options`, its parts look like the
/// cards that were chosen.
std::string Genes(const json::object& creature, const json::object* options = nullptr);

/// Returns the ids of a creature's cards, such as "plant-mouth-02". `options` can choose the second ones.
std::vector<std::string> Cards(const json::object& creature, const json::object* options = nullptr);

/// Returns a creature's stats as its page shows them.
Stats GetStats(const json::object& creature);

/// Gives a creature the experience for a victory, which may raise its level. Returns how much it gained: less
/// than usual, or 0, if it has reached the daily limit.
std::int64_t GainExp(World& world, std::int64_t id);

/// Returns all fields of a creature that the client's queries can select.
json::object Describe(World& world, const json::object& creature);

} // namespace Creatures
