#include "BattleLink.h"

#include "Clockwork.h"
#include "Lines.h"
#include "Lobby.h"
#include "Routes.h"
#include "Token.h"
#include "Topics.h"

#include <boost/json.hpp>

namespace {

constexpr const char* path = "/battle";

/// A player has one link; who comes later takes the place of who was there.
std::string_view SignIn(Lines& lines, Line& line, const json::object& data) {
    try {
        const json::object claims = Token::Read("game", data.at("access_token").as_string());
        if (claims.at("clientID") != data.at("client_id")) return "The token belongs to somebody else";
    } catch (const Refusal&) {
        return "The token is not valid";
    }
    const std::string player(data.at("client_id").as_string());
    for (const auto& other : lines.Find(path)) {
        if (other->player != player || other.get() == &line) continue;
        other->say(R"({"message":"connection_terminated"})");
        other->player.clear();
    }
    line.player = player;
    return {};
}

} // namespace

Post PostOver(Lines& lines) {
    const auto find = [&lines](const std::string& player, auto speak) {
        for (const auto& line : lines.Find(path)) {
            if (line->player == player) speak(*line);
        }
    };
    return {.reaches =
                [=](const auto& player) {
                    bool isThere = false;
                    find(player, [&](Line&) { isThere = true; });
                    return isThere;
                },
            .say = [=](const auto& player,
                       const auto& text) { find(player, [&](Line& line) { line.say(text); }); },
            .send = [=](const auto& player,
                        const auto& frame) { find(player, [&](Line& line) { line.sayBytes(frame); }); }};
}

/// Only carries: who speaks is known here, what is said is for the lobby and its battles.
void AddBattleLink(Routes& routes, Lines& lines, Lobby& lobby, Clockwork& clockwork) {
    routes.On("GET", path, [&](const Request&) {
        Answer answer;
        answer.status = 101;
        answer.line = std::make_shared<Line>();
        answer.line->hear = [&, line = answer.line.get()](const std::string& message) {
            const json::object request = json::parse(message).as_object();
            const std::int64_t id = request.at("id").as_int64();
            const json::object& data = request.at("data").as_object();
            const auto kind = static_cast<BattleRequest>(id & 0xFF);
            const Reply reply = [&](std::string_view error, const json::object& result) {
                json::object text{{"id", id}, {"success", error.empty()}};
                if (error.empty())
                    text["data"] = result;
                else
                    text["error"] = error;
                line->say(json::serialize(text));
            };
            if (kind == BattleRequest::Authenticate) {
                const std::string_view error = SignIn(lines, *line, data);
                reply(error, {});
                if (error.empty()) lobby.Greet(line->player, clockwork.Now());
            } else if (line->player.empty()) {
                reply("Authenticate first", {});
            } else {
                lobby.Hear(line->player, kind, data, clockwork.Now(), reply);
            }
            clockwork.Turn();
            return std::string();
        };
        return answer;
    });
}
