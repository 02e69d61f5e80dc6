#include "BattleLink.h"

#include "Lines.h"
#include "Lobby.h"
#include "Routes.h"
#include "Timers.h"
#include "Token.h"
#include "Topics.h"

#include <boost/json.hpp>

#include <chrono>

namespace {

constexpr const char* path = "/battle";

double Now() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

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

/// Lets the lobby do what is due, again and again.
struct Clockwork {
    Lobby& lobby;
    Timers& timers;
    Timer next;

    void Turn() {
        const double now = Now(), due = lobby.Advance(now);
        next = due == Clock::never ? nullptr : timers.After(due - now + 0.001, [this] { Turn(); });
    }
};

} // namespace

Post PostOver(Lines& lines) {
    const auto find = [&lines](const std::string& player, auto speak) {
        for (const auto& line : lines.Find(path)) {
            if (line->player == player) speak(*line);
        }
    };
    return {.say = [=](const auto& player,
                       const auto& text) { find(player, [&](Line& line) { line.say(text); }); },
            .send = [=](const auto& player,
                        const auto& frame) { find(player, [&](Line& line) { line.sayBytes(frame); }); }};
}

/// Only carries: who speaks is known here, what is said is for the lobby and its battles.
void AddBattleLink(Routes& routes, Lines& lines, Lobby& lobby, Timers& timers) {
    const auto clockwork = std::make_shared<Clockwork>(lobby, timers);
    routes.On("GET", path, [&lines, &lobby, clockwork](const Request&) {
        Answer answer;
        answer.status = 101;
        answer.line = std::make_shared<Line>();
        answer.line->hear = [&lines, &lobby, clockwork,
                             line = answer.line.get()](const std::string& message) {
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
                if (error.empty()) lobby.Greet(line->player, Now());
            } else if (line->player.empty()) {
                reply("Authenticate first", {});
            } else {
                lobby.Hear(line->player, kind, data, Now(), reply);
            }
            clockwork->Turn();
            return std::string();
        };
        return answer;
    });
}
