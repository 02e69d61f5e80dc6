#pragma once

#include "Http.h"

class Challenges;
class Clockwork;
class Doings;
class Faults;
class Journal;
class Lines;
class Lobby;
class Puzzles;
class Routes;
class Timers;
class World;

// Each topic is a file of its own and adds its paths to the routes.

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
void AddGuilds(Routes& routes, World& world, const Lines& lines);
void AddGuildVault(Routes& routes, World& world);
void AddGuildChat(Routes& routes, World& world, Lines& lines, Timers& timers);
void AddEconomy(Routes& routes, World& world);
void AddWithdrawals(Routes& routes, World& world);
void AddStore(Routes& routes, World& world);
void AddPrizes(Routes& routes, World& world);
void AddMarket(Routes& routes, World& world);
void AddGateway(Routes& routes, World& world);
void AddConfiguration(Routes& routes, World& world);
void AddContent(Routes& routes, World& world);
void AddEvents(Routes& routes);
void AddMatchmaking(Routes& routes, World& world, Doings& doings, Lobby& lobby, Challenges& challenges,
                    Clockwork& clockwork);
void AddBattles(Routes& routes, World& world, Lobby& lobby, Clockwork& clockwork);
void AddBattleLink(Routes& routes, Lines& lines, Lobby& lobby, Clockwork& clockwork);
void AddHub(Routes& routes, World& world, Timers& timers);
void AddFilling(Routes& routes, World& world, Doings& doings, Lobby& lobby, Clockwork& clockwork);
void AddPractice(Routes& routes, World& world, Faults& faults, Journal& journal, Lines& lines,
                 Puzzles& puzzles, Timers& timers, const Doings& doings, Lobby& lobby);
