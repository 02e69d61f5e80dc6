/*
 * Runs the lobby, challenges and player states inside the test, records what they send and moves
 * time by hand. Ask passes a request to the lobby, whose callbacks store texts and frames for the
 * player concerned, and a frame also updates that client's Mirror. Requests and timers share the
 * clock `now`, which Wait moves forward. A battle usually begins with Queue, then Wait; Round and
 * Input need a frame first, since they read the mirror.
 */
#pragma once

#include "Challenges.h"
#include "Connections.h"
#include "Lobby.h"
#include "Mirror.h"
#include "PlayerStates.h"
#include "ProjectFiles.h"
#include "Puzzles.h"
#include "Tickets.h"
#include "World.h"

#include <gtest/gtest.h>

inline const std::string mila = "0x0000000000000000000000000000000000000a11";
inline const std::string otto = "0x0000000000000000000000000000000000000b22";
inline const std::string pip = "0x0000000000000000000000000000000000000c33";

/// A lobby with its players, without a server process, and with a clock that the test controls.
struct Evening : testing::Test {
    Evening() { world.Change("battles", json::parse(R"({"rules": {"seed": 5}})").as_object()); }

    struct Client {
        // Also holds the markers "reply" and "frame", so that a test can check the order of
        // replies, frames and texts.
        std::vector<std::string> texts;
        std::vector<std::string> frames;
        Mirror mirror;

        int GetNumber(const char* team, const char* field) const {
            return mirror.state.at(team).at(field).to_number<int>();
        }
    };

    /// Sends a request and returns the reply. All other messages stay in the client's `texts`.
    json::object Ask(const std::string& player, BattleRequest request, const json::object& data = {}) {
        // The callback refers to this local variable, so it has to run before HandleRequest
        // returns.
        json::object answer;
        lobby.HandleRequest(player, request, data, now,
                            [&](std::string_view error, const json::object& result) {
                                answer = error.empty() ? json::object{{"success", true}, {"data", result}}
                                                       : json::object{{"success", false}, {"error", error}};
                                clients[player].texts.emplace_back("reply");
                            });
        return answer;
    }
    json::object Input(const std::string& player, BattleRequest request, json::object data = {}) {
        // Replaces a round given in `data` with the one that the client saw last.
        data["round"] = Round(player);
        return Ask(player, request, data);
    }
    int Round(const std::string& player) { return clients[player].mirror.state.at("8").to_number<int>(); }

    // Jumps from one due time to the next, so that timers run at their own time and may set new
    // ones. From 1000, Wait(10) with timers due at 1003 and 1012 advances at 1000 and 1003, then
    // stops at 1010. The loop ends only when the next due time lies after `until`.
    void Wait(double seconds) {
        const double until = now + seconds;
        const auto advance = [&] { return std::min(challenges.Advance(now), lobby.Advance(now)); };
        for (double due = advance(); due <= until; due = advance()) now = due;
        now = until;
    }
    // The type depends on the player's current mode, so the ticket has to come first.
    json::object Start(const std::string& player) {
        const std::string word(Tickets::GetMode(playerStates.GetMode(player)).startType);
        return Ask(player, BattleRequest::Start, {{"type", "start_" + word}});
    }
    void Queue(const std::string& player, const char* mode = "pvp", json::object options = {}) {
        // insert skips keys that exist already, so these are defaults that the caller's options
        // override.
        options.insert({{"teamID", 1}, {"artifactID", "bird"}});
        lobby.GiveTicket(player, mode, options);
        EXPECT_EQ(playerStates.GetState(player), "queued");
        EXPECT_EQ(Start(player).at("success"), true);
    }
    // Empties the list, so the next call returns only newer texts.
    std::vector<std::string> TakeTexts(const std::string& player) {
        return std::exchange(clients[player].texts, {});
    }
    BattleRecord& Record() { return lobby.Find().Record(); }

    double now = 1000;
    // The members below are built in this order, and later ones refer to earlier ones. The lobby
    // comes last because its callbacks use `clients` and `disconnected`.
    World world{ProjectFile("tools/practice-server/data"), "", "127.0.0.1:1"};
    std::map<std::string, Client> clients;
    std::set<std::string> disconnected; // players without a connection
    Connections connections;
    PlayerStates playerStates{world, connections};
    Puzzles puzzles;
    Challenges challenges{world, playerStates};
    Lobby lobby{
        world,
        playerStates,
        puzzles,
        {.isConnected = [&](const auto& player) { return !disconnected.contains(player); },
         .sendText = [&](const auto& player, const auto& text) { clients[player].texts.push_back(text); },
         .sendFrame =
             [&](const std::string& player, const std::string& frame) {
                 Client& client = clients[player];
                 client.frames.push_back(frame);
                 client.texts.emplace_back("frame");
                 // The mirror takes a frame without its first 8 bytes, while `frames` keeps it
                 // whole.
                 client.mirror.Apply(std::string_view(frame).substr(8));
             }}};
};
