#include "Routes.h"
#include "Token.h"
#include "Topics.h"
#include "World.h"

#include <boost/json.hpp>

namespace {

/// The account and wallet of who is signed in at the hub.
json::object Authorize(World& world) {
    const json::object& hub = world["hub"];
    if (const json::value* code = hub.if_contains("errorCode")) return {{"errorCode", *code}};
    for (const json::value& account : world["accounts"].at("accounts").as_array()) {
        if (account.at("email") != hub.at("account")) continue;
        const json::object& profile =
            world.Player(account.at("player").as_string()).at("profile").as_object();
        const json::value &identity = profile.at("primaryAddress"),
                          &secondary = profile.at("secondaryAddress");
        const std::string token = Token::Make("hub", {{"id", account.at("id")}},
                                              world["accounts"].at("tokenSeconds").to_number<long>());
        return {{"address", identity},
                {"data", token},
                {"idToken", token},
                {"accountWallet", {{"identity", identity}, {"secondary", secondary}}}};
    }
    return {{"errorCode", "not-signed-in"}};
}

/// The wallet agrees to everything, with a hash or signature of the right length that proves nothing.
json::object Agree(const json::object& question) {
    const bool signature = question.at("data").at("method") == "eth_signTypedData_v4";
    return {{"type", "success"}, {"data", "0x" + std::string(signature ? 130 : 64, 'c')}};
}

} // namespace

/// The hub application that runs beside the game: the player signs in and confirms transactions there.
void AddHub(Routes& routes, World& world) {
    routes.On("GET", "/", [&](const Request& request) {
        if (world["hub"].at("session") != json::value(request.Query("sessionId"))) {
            throw GameError(401, 401020, "The hub doesn't know this session");
        }
        Answer answer;
        answer.status = 101;
        answer.line = std::make_shared<Line>();
        answer.line->hear = [&world](const std::string& message) -> std::string {
            const json::object question = json::parse(message).as_object();
            const bool signIn = question.at("eventName") == "id:token:request";
            return json::serialize(json::object{{"state", question.at("state")},
                                                {"data", signIn ? Authorize(world) : Agree(question)}});
        };
        return answer;
    });
}
