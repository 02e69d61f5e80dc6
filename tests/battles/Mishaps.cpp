/*
 * Waits for a random time, sends the practice server one command from a table and plans the next,
 * so that the game has to cope with trouble at unforeseen moments. One generator, started from the
 * seed, decides both when and what. If a command silences the server, its time is noted, and the
 * line counts as doubtful for a minute.
 */
#include "Mishaps.h"

#include "PracticeServer.h"
#include "engine/core/Clock.h"

#include <iostream>
#include <iterator>

namespace {

struct Mishap {
    const char* command;
    const char* what;
    // Set for the row after which the client may go on for a while without noticing that the line
    // is dead.
    bool isSilent = false;
};
constexpr Mishap mishaps[] = {
    {"disconnect", R"({"path": "/battle"})"},
    {"disconnect", R"({"path": "/sse"})"},
    {"silence", R"({"path": "/battle"})", true},
    {"faults", R"({"path": "/v1", "do": "status", "status": 500})"},
    {"faults", R"({"path": "/v1", "do": "close"})"},
    {"faults", R"({"path": "/content", "do": "cut"})"},
    {"faults", R"({"path": "/v1", "do": "delay", "seconds": 0.1})"},
    // No mishap, but rare.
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

/// In seconds of the game: a battle lasts a few minutes.
std::exponential_distribution<> pause(1.0 / 60);

} // namespace

// `next` already draws from `chance`, so the class must declare `chance` first.
Mishaps::Mishaps(const PracticeServer& server, unsigned seed)
    : server(server)
    , chance(seed)
    , next(Clock::UnscaledTime() + pause(chance)) {}

void Mishaps::LoseContent() const {
    // The underscore closes the table's name within the path, as in "/localization_".
    for (const std::string table : {"general", "localization", "skeleton-datas", "spritesheets-atlas"})
        server.Command("faults", R"({"path": "/)" + table + R"(_", "do": "close"})");
}

void Mishaps::Step() {
    if (Clock::UnscaledTime() < next) return;
    next = Clock::UnscaledTime() + pause(chance);
    // The remainder keeps the index within the table, also when rows are added.
    const Mishap& mishap = mishaps[chance() % std::size(mishaps)];
    std::cout << "  " << mishap.command << ' ' << mishap.what << std::endl;
    server.Ask(std::string("/practice/") + mishap.command, mishap.what); // refused where there is no battle
    // Noted after the request, so the minute begins once the command has been sent.
    if (mishap.isSilent) silentSince = Clock::UnscaledTime();
}

bool Mishaps::IsLineInDoubt() const {
    constexpr double longest = 60; // twice the time after which a silent line is given up, and a little more
    return Clock::UnscaledTime() - silentSince < longest;
}
