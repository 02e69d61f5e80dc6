/*
 * Declares one function per topic, which together fill the server's routing table, and hands each
 * the shared objects that its handlers work on. The parameters show what a topic depends on.
 * Handlers such as those of AddTournaments and AddTowers go on using the world on later requests,
 * so the caller must keep it alive as long as the routes.
 */
#pragma once

#include "Http.h"

// Names suffice here because the declarations only use references. A file that calls a member of
// one of these classes needs the class's own header.
class Challenges;
class Connections;
class Faults;
class Lobby;
class PlayerStates;
class Puzzles;
class RequestLog;
class Routes;
class Scheduler;
class Timers;
class World;

// Each of these functions is in its topic's own file, and adds the topic's paths to the routes.

void AddSignIn(Routes& routes, World& world, Puzzles& puzzles);
void AddTracking(Routes& routes, World& world, Puzzles& puzzles);
void AddPlayers(Routes& routes, World& world);
void AddTeams(Routes& routes, World& world);
void AddCreatures(Routes& routes, World& world);
void AddSeason(Routes& routes, World& world);
void AddAdventure(Routes& routes, World& world);
void AddTournaments(Routes& routes, World& world);
void AddMiniTournament(Routes& routes, World& world);
void AddTowers(Routes& routes, World& world);
void AddColiseum(Routes& routes, World& world);
void AddFriends(Routes& routes, World& world);
// The connections are const here, whereas AddGuildChat may change them.
void AddGuilds(Routes& routes, World& world, const Connections& connections);
void AddGuildVault(Routes& routes, World& world);
void AddGuildChat(Routes& routes, World& world, Connections& connections, Timers& timers);
void AddEconomy(Routes& routes, World& world);
void AddWithdrawals(Routes& routes, World& world);
void AddStore(Routes& routes, World& world);
void AddPrizes(Routes& routes, World& world);
void AddMarket(Routes& routes, World& world);
void AddGateway(Routes& routes, World& world);
void AddConfiguration(Routes& routes, World& world);
void AddContent(Routes& routes, World& world);
void AddEvents(Routes& routes);
void AddMatchmaking(Routes& routes, World& world, PlayerStates& playerStates, Lobby& lobby,
                    Challenges& challenges, Scheduler& scheduler);
void AddBattles(Routes& routes, World& world, Lobby& lobby, Scheduler& scheduler);
void AddBattleLink(Routes& routes, Connections& connections, Lobby& lobby, Scheduler& scheduler);
void AddHub(Routes& routes, World& world, Timers& timers);
void AddFilling(Routes& routes, World& world, PlayerStates& playerStates, Lobby& lobby, Scheduler& scheduler);
// The player states are const here, whereas AddMatchmaking and AddFilling may change them.
void AddPractice(Routes& routes, World& world, Faults& faults, RequestLog& requestLog,
                 Connections& connections, Puzzles& puzzles, Timers& timers, const PlayerStates& playerStates,
                 Lobby& lobby);
