#pragma once

#include <boost/json/fwd.hpp>

#include <cstdint>
#include <optional>
#include <string_view>

namespace json = boost::json;

/// What players own, pay and win. A plain "zlt" or "mvkx" is the part that can be withdrawn.
namespace Purse {

/// Refuses when there is too little.
void Pay(json::object& player, std::string_view currency, std::int64_t amount);
void Pay(json::object& player, const json::value& price); // with "id" and "amount"

void Give(json::object& player, std::string_view currency, std::int64_t amount);

/// All balances, as answers list them.
json::array Balances(const json::object& player);

/// Gives the rewards of a claim and tells of them. The balances and artifacts that the player has now come
/// first, since clients would take the rewards alone for these.
json::object Claim(json::object& player, const json::array& rewards);

json::object& FindArtifact(json::object& player, const json::value& id);
/// It can be used only so often from midnight to midnight in UTC.
bool IsUsedUp(const json::value& artifact);
/// Nothing happens when the player doesn't have it any more.
void UseArtifact(json::object& player, const json::value& id);
/// As clients see it, with what its next level takes.
json::object DescribeArtifact(const json::value& artifact);

/// Of so many places that chests of this type have, the first that is free.
std::optional<int> FindFreeChestSlot(const json::object& player, std::string_view type, int places);
/// Puts a chest there, which opens in three hours. Its id says what is in it.
void GiveChest(json::object& player, std::string_view type, int place, int id);

/// A new one, for the player to have.
json::object AddGear(json::object& player, const json::value& type, const json::value& level);

} // namespace Purse
