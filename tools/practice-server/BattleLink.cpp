#include "Lines.h"
#include "Routes.h"
#include "Token.h"
#include "Topics.h"

#include <boost/json.hpp>

namespace {

/// The kind of a request is the lowest byte of its id.
enum RequestType { Authenticate = 1 };

json::object Fail(std::string_view error) {
    return {{"success", false}, {"error", error}};
}

/// A player has one link; who comes later takes the place of who was there.
json::object SignIn(Lines& lines, Line& line, const json::object& data) {
    try {
        const json::object claims = Token::Read("game", data.at("access_token").as_string());
        if (claims.at("clientID") != data.at("client_id")) return Fail("The token belongs to somebody else");
    } catch (const Refusal&) {
        return Fail("The token is not valid");
    }
    const std::string player(data.at("client_id").as_string());
    for (const auto& other : lines.Find(line.path)) {
        if (other->player == player && other.get() != &line)
            other->say(R"({"message":"connection_terminated"})");
    }
    line.player = player;
    return {{"success", true}, {"data", json::object()}};
}

json::object Reply(Lines& lines, Line& line, std::int64_t type, const json::object& data) {
    if (type == Authenticate) return SignIn(lines, line, data);
    if (line.player.empty()) return Fail("Authenticate first");
    return Fail("No battle"); // battles join in here
}

} // namespace

void AddBattleLink(Routes& routes, Lines& lines) {
    routes.On("GET", "/battle", [&](const Request&) {
        Answer answer;
        answer.status = 101;
        answer.line = std::make_shared<Line>();
        answer.line->hear = [&lines, line = answer.line.get()](const std::string& message) {
            const json::object request = json::parse(message).as_object();
            const std::int64_t id = request.at("id").as_int64();
            json::object reply = Reply(lines, *line, id & 0xFF, request.at("data").as_object());
            reply["id"] = id;
            return json::serialize(reply);
        };
        return answer;
    });
}
