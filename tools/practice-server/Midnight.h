#pragma once

#include <boost/json/fwd.hpp>

#include <string_view>

class World;

namespace json = boost::json;

/// The daily changes at midnight UTC: finished events restart, and the server simulates the players who have
/// no account. Each function is in the file of its topic.
namespace Midnight {

void ChangeRanks(World& world);
void ChangeSeason(World& world);
void ChangeGuilds(World& world);
void TalkInGuilds(World& world);
void ChangeTournaments(World& world);
void ChangeMiniTournament(World& world);
void ChangeTowers(World& world);
void ChangeBrackets(World& world);
void AuditWithdrawals(World& world);
void DeleteOldMails(World& world);

/// Applies the daily changes for each midnight since the last call, one after another.
void CatchUp(World& world);

/// If an event is over, restarts it in `days` days, for as many days as before, and returns true. `start` and
/// `end` name the members with its times. An event that would end during this day lasts until midnight.
bool RestartIfOver(json::object& event, const char* start, const char* end, int days = 0);

/// Returns whether the player has an account. All others are simulated.
bool CanSignIn(World& world, std::string_view player);

} // namespace Midnight
