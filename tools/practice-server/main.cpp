/*
 * Runs a local practice server: reads the options, builds the world and the services around it,
 * fills the routes and passes them to the server's Run. The objects live on the stack of main, and
 * later ones are built from earlier ones, so they can't be reordered freely and are destroyed in
 * reverse. The startup work on them is done before the address is printed. Once the options are
 * read, a standard exception is printed and becomes exit code 1.
 */
#include "BattleLink.h"
#include "Challenges.h"
#include "Connections.h"
#include "Faults.h"
#include "Lobby.h"
#include "Midnight.h"
#include "PlayerStates.h"
#include "Puzzles.h"
#include "RequestLog.h"
#include "Routes.h"
#include "Scheduler.h"
#include "Server.h"
#include "Topics.h"
#include "World.h"

#include <fmt/core.h>

#include <cstdlib>
#include <string_view>

namespace {

constexpr std::string_view usage =
    R"(practice-server [--port NUMBER] [--data FOLDER] [--state FOLDER] [--speed NUMBER] [--until-eof]
  --port       port to listen on at 127.0.0.1; 0 picks a free one (default: 8787)
  --data       folder with the data of the practice world
  --state      folder in which players' changes are saved; without it they are lost at exit
  --speed      speed of the clock for battles and queues, as a factor (default: 1)
  --until-eof  exit when standard input closes, as when the parent exits
)";

struct Options {
    unsigned short port = 8787;
    std::string data = DATA_FOLDER;
    std::string state;
    double speed = 1;
    bool untilEof = false;
};

// Options with a value use up two arguments, --until-eof only one. If an option is repeated, the
// last value counts. An unknown argument prints the usage and ends the process, so the caller
// never sees half-read options.
Options ParseArguments(int count, char** arguments) {
    Options options;
    for (int i = 1; i < count; i++) {
        const std::string_view name = arguments[i];
        if (name == "--until-eof") {
            options.untilEof = true;
            continue;
        }
        // An option at the very end gets an empty value, because arguments[count] is null and a
        // string can't be assigned from that. So a final --port gives port 0.
        const char* value = i + 1 < count ? arguments[i + 1] : "";
        i++;
        if (name == "--port") {
            options.port = static_cast<unsigned short>(std::atoi(value));
        } else if (name == "--data") {
            options.data = value;
        } else if (name == "--state") {
            options.state = value;
        } else if (name == "--speed" && std::atof(value) > 0) {
            // Reached only for factors above 0. atof returns 0 for text that isn't a number, so
            // "--speed fast" ends in the usage message, just like "--speed 0".
            options.speed = std::atof(value);
        } else {
            fmt::print("{}", usage);
            // --help matches no branch above and gets here too, but counts as success.
            std::exit(name == "--help" ? 0 : 2);
        }
    }
    return options;
}

} // namespace

int main(int count, char** arguments) {
    const Options options = ParseArguments(count, arguments);
    try {
        Server server(options.port);
        World world(options.data, options.state, server.Host());
        Midnight::CatchUp(world);
        Puzzles puzzles;
        Faults faults;
        RequestLog requestLog;
        Connections connections;
        PlayerStates playerStates(world, connections);
        Lobby lobby(world, playerStates, puzzles, MakePost(connections));
        Challenges challenges(world, playerStates);
        // The jobs capture challenges and lobby by reference, so both must be declared earlier to
        // outlive the scheduler.
        Scheduler scheduler(server.GetTimers(), options.speed,
                            {[&](double now) { return challenges.Advance(now); },
                             [&](double now) { return lobby.Advance(now); }});
        lobby.Resume(scheduler.Now());
        scheduler.RunDueJobs();

        // Declared after the objects that the calls below receive, so it's destroyed before them.
        Routes routes;
        routes.beforeEach = [&] { Midnight::CatchUp(world); };
        AddSignIn(routes, world, puzzles);
        AddTracking(routes, world, puzzles);
        AddTeams(routes, world);
        AddPlayers(routes, world);
        AddCreatures(routes, world);
        AddSeason(routes, world);
        AddAdventure(routes, world);
        AddTournaments(routes, world);
        AddMiniTournament(routes, world);
        AddTowers(routes, world);
        AddColiseum(routes, world);
        AddFriends(routes, world);
        AddGuilds(routes, world, connections);
        AddGuildVault(routes, world);
        AddGuildChat(routes, world, connections, server.GetTimers());
        AddEconomy(routes, world);
        AddWithdrawals(routes, world);
        AddStore(routes, world);
        AddPrizes(routes, world);
        AddMarket(routes, world);
        AddGateway(routes, world);
        AddConfiguration(routes, world);
        AddMatchmaking(routes, world, playerStates, lobby, challenges, scheduler);
        AddBattles(routes, world, lobby, scheduler);
        AddContent(routes, world);
        AddEvents(routes);
        AddBattleLink(routes, connections, lobby, scheduler);
        AddHub(routes, world, server.GetTimers());
        AddFilling(routes, world, playerStates, lobby, scheduler);
        AddPractice(routes, world, faults, requestLog, connections, puzzles, server.GetTimers(), playerStates,
                    lobby);

        fmt::print("listening on {}\n", server.Host());
        // Output to a pipe is buffered, so without this a parent process that waits for the line
        // might not see it while the server runs.
        std::fflush(stdout);
        server.Run(routes, faults, requestLog, connections, options.untilEof);
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
}
