/*
 * Sends the practice server a random command after each random pause, so that lost connections,
 * failed requests and rare events hit a running game. Pauses and choices draw from one seeded
 * generator. The time of the last silencing command is kept, so that others can tell when the
 * client's state may be out of date.
 */
#include "FaultInjector.h"

#include "PracticeServer.h"
#include "engine/core/Clock.h"

#include <iostream>
#include <iterator>

namespace {

struct ServerCommand {
    const char* name;
    const char* body;
    bool silencesServer = false;
};
// Rows are picked by index with about equal chance, so a repeated row is likelier: "energy" has 2
// of 18.
constexpr ServerCommand commands[] = {
    {"disconnect", R"({"path": "/battle"})"},
    {"disconnect", R"({"path": "/sse"})"},
    {"silence", R"({"path": "/battle"})", true},
    {"faults", R"({"path": "/v1", "do": "status", "status": 500})"},
    {"faults", R"({"path": "/v1", "do": "close"})"},
    {"faults", R"({"path": "/content", "do": "cut"})"},
    {"faults", R"({"path": "/v1", "do": "delay", "seconds": 0.1})"},
    // These aren't faults, but rare events.
    {"battle", R"({"do": "captcha"})"},
    {"battle", R"({"do": "rush"})"},
    {"battle", R"({"do": "energy"})"},
    {"battle", R"({"do": "energy"})"},
    {"battle", R"({"do": "next", "crit": true})"},
    {"battle", R"({"do": "next", "miss": true})"},
    {"battle", R"({"do": "next", "buff": 0})"},
    {"battle", R"({"do": "next", "buff": 3})"},
    {"battle", R"({"do": "next", "buff": 7})"},
    {"battle", R"({"do": "next", "buff": 12})"},
    {"battle", R"({"do": "next", "buff": 16})"},
};

/// The pauses between two events, in game seconds: a minute on average. A battle lasts a few minutes.
std::exponential_distribution<> pauseDistribution(1.0 / 60);

} // namespace

// The first pause draws from the generator, so `random` must stay declared before `nextTime`.
FaultInjector::FaultInjector(const PracticeServer& server, unsigned seed)
    : server(server)
    , random(seed)
    , nextTime(Clock::UnscaledTime() + pauseDistribution(random)) {}

void FaultInjector::BreakContentRequests() const {
    // For "general" the body is {"path": "/general_", "do": "close"}.
    for (const std::string table : {"general", "localization", "skeleton-datas", "spritesheets-atlas"})
        server.Command("faults", R"({"path": "/)" + table + R"(_", "do": "close"})");
}

void FaultInjector::Step() {
    if (Clock::UnscaledTime() < nextTime) return;
    // Counted from now rather than from the missed time, so a long frame causes one event and not
    // a burst.
    nextTime = Clock::UnscaledTime() + pauseDistribution(random);
    const ServerCommand& command = commands[random() % std::size(commands)];
    std::cout << "  " << command.name << ' ' << command.body << std::endl;
    // The server refuses commands that need a battle.
    server.Ask(std::string("/practice/") + command.name, command.body);
    if (command.silencesServer) silentSince = Clock::UnscaledTime();
}

bool FaultInjector::MayBeDisconnected() const {
    constexpr double longest = 60; // a little more than twice the timeout for a silent server
    // A silence at 100 s keeps this true until 160 s, and another one starts the minute again.
    return Clock::UnscaledTime() - silentSince < longest;
}
