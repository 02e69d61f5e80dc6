/*
 * Registers the captcha routes and the one that takes in tracking events. The wrapper `on` finds
 * the player by token, passes on their "checkIn" record by reference, and answers by itself while
 * a ban lasts. A right answer earns a token bound to the client id, which the check-in and
 * check-ingame routes then accept in place of a new puzzle. The handlers refer to the world and
 * the puzzles, so both must outlive the routes.
 */
#include "JsonBody.h"
#include "Puzzles.h"
#include "Routes.h"
#include "Token.h"
#include "Topics.h"
#include "World.h"

#include <ctime>

namespace {

bool IsTrusted(const std::string& player, const json::value& token) {
    // Whatever throws counts as untrusted, such as a value that isn't a string or a token without
    // "clientID". The id must match too, so one player's token doesn't help another.
    try {
        return Token::Verify("tracking", token.as_string()).at("clientID") == json::value(player);
    } catch (...) {
        return false;
    }
}

} // namespace

/// The check that players are human, and the events that clients send. "checkIn" in a player's record says
/// whether a captcha is required, how many attempts are left, and until when the player is banned.
void AddTracking(Routes& routes, World& world, Puzzles& puzzles) {
    using Check =
        std::function<Response(const std::string& player, json::object& checkIn, const JsonBody& body)>;
    const auto on = [&](const char* path, Check check) {
        routes.On("POST", path, [&world, check = std::move(check)](const Request& request) {
            const std::string player = Token::Player(request);
            json::object& checkIn = world.Player(player).at("checkIn").as_object();
            const json::value& until = checkIn.at("bannedUntil");
            // A ban ends at the very second it names: with "bannedUntil" at 1600, a request at
            // 1599 is refused and one at 1600 goes through.
            if (until.as_int64() > std::time(nullptr))
                return Json({{"code", "banned"}, {"ban_until", until}});
            return check(player, checkIn, request.ParseBody());
        });
    };

    on("/tracking/captcha/checkin",
       [&](const std::string& player, json::object& checkIn, const JsonBody& body) {
           if (!checkIn.at("captcha").as_bool() || IsTrusted(player, body.at("token")))
               return Json({{"code", "ok"}});
           const std::string image = puzzles.Create(player);
           return Json({{"code", "captcha_required"},
                        {"image", image},
                        {"remain", checkIn.at("remain")},
                        {"solution", puzzles.GetSolution(player)}}); // so that tests can solve it
       });
    on("/tracking/captcha/result", [&](const std::string& player, json::object& checkIn,
                                       const JsonBody& body) {
        constexpr std::int64_t attempts = 3;
        if (puzzles.CheckAnswer(player, body.at("result").as_int64())) {
            checkIn["remain"] = attempts;
            return Json({{"code", "ok"}, {"token", Token::Make("tracking", {{"clientID", player}}, 86400)}});
        }
        // With 3 attempts left, wrong answers report 2 and then 1. The third one gets to 0, which
        // starts the ban and stores 3 again.
        const std::int64_t remain = checkIn["remain"].as_int64() - 1;
        checkIn["remain"] = remain > 0 ? remain : attempts; // after a ban, all attempts are left again
        if (remain > 0) return Json({{"code", "wrong_submit"}, {"remain", remain}});
        constexpr std::time_t banSeconds = 600;
        checkIn["bannedUntil"] = std::time(nullptr) + banSeconds;
        return Json({{"code", "banned"}, {"ban_until", checkIn["bannedUntil"]}});
    });
    on("/tracking/captcha/check-ingame",
       [](const std::string& player, const json::object& checkIn, const JsonBody& body) {
           const bool trusted = !checkIn.at("captcha").as_bool() || IsTrusted(player, body.at("token"));
           return Json({{"code", trusted ? "no" : "invalid_token"}});
       });

    // The battle's token identifies the player. The solution is sent over the battle link.
    routes.On("POST", "/tracking/captcha/ingame", [&](const Request& request) {
        const std::string battle(request.ParseBody().at("battle_token").as_string());
        // Braced lists are evaluated from left to right, so the puzzle is created before its
        // solution is read. It is filed under the battle token, not the client id.
        return Json(
            {{"code", "ok"}, {"image", puzzles.Create(battle)}, {"solution", puzzles.GetSolution(battle)}});
    });

    routes.On("POST", "/tracking/track", [](const Request& request) {
        // Events are counted, not stored. If "events" isn't an array, as_array throws.
        const JsonBody body = request.ParseBody();
        return Json({{"success", true}, {"events", body.at("events").as_array().size()}});
    });
}
