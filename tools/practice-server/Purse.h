#pragma once

#include <boost/json/fwd.hpp>

#include <cstdint>
#include <optional>
#include <string_view>

namespace json = boost::json;

/// What players own, pay and win. An amount given in "zlt" or "mvkx", without a suffix, goes to the balance
/// that can be withdrawn.
namespace Purse {

/// Throws if the player has too little.
void Pay(json::object& player, std::string_view currency, std::int64_t amount);
void Pay(json::object& player, const json::value& price); // with "id" and "amount"

void Give(json::object& player, std::string_view currency, std::int64_t amount);

/// Returns all balances in the format of responses.
json::array Balances(const json::object& player);

/// Gives the player the rewards. Returns them with the new balances and artifacts, which replace
/// the client's old ones.
json::object Claim(json::object& player, const json::array& rewards);

json::object& FindArtifact(json::object& player, const json::value& id);
/// Returns whether the artifact has reached its limit for the day, in UTC.
bool IsUsedUp(const json::value& artifact);
/// Counts a use of the artifact. Does nothing if the player no longer has it.
void UseArtifact(json::object& player, const json::value& id);
/// Returns the artifact in the format of responses, with the costs of its next level.
json::object DescribeArtifact(const json::value& artifact);

/// Returns the first free slot for chests of this type, out of `places`; empty if all are taken.
std::optional<int> FindFreeChestSlot(const json::object& player, std::string_view type, int places);
/// Puts a chest into a slot. It opens after three hours, or half of that with a booster. `id` is the kind.
void GiveChest(json::object& player, std::string_view type, int place, int id);

/// Creates a gear for the player and returns it.
json::object AddGear(json::object& player, const json::value& type, const json::value& level);

} // namespace Purse
