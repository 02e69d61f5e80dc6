#pragma once

#include <boost/json/fwd.hpp>

#include <string_view>

class World;

namespace json = boost::json;

/// What midnight in UTC brings. What is over takes place again, and who isn't here lives on. Each topic has
/// it in its own file.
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

/// Lets the world live through each midnight since the last time, one after the other.
void CatchUp(World& world);

/// When something is over it takes place again, for as many days as before, from so many days on. Tells
/// whether it was; `start` and `end` name its times. Whatever ends today does so at the next midnight.
bool RestartIfOver(json::object& event, const char* start, const char* end, int days = 0);

/// Whether somebody can sign in as this player. All others live by themselves.
bool CanSignIn(World& world, std::string_view player);

} // namespace Midnight
