/*
 * Signs users in through a chain of tokens, each of a kind that only the next step accepts. A
 * solved captcha gives a "captcha" token, which the login needs along with e-mail and password.
 * The login gives an "account" token or, for accounts with a second factor, a "code" token that is
 * exchanged for one after the right code. An "account" token, or one of kind "hub", finally gives
 * the "game" token. The server keeps no session between the steps, as the tokens carry the
 * account's id.
 */
#include "JsonBody.h"
#include "Puzzles.h"
#include "Routes.h"
#include "Token.h"
#include "Topics.h"
#include "World.h"

#include <fmt/core.h>
#include <openssl/sha.h>

namespace {

/// Creates an error in the account service's format.
RequestError AccountError(int status, int code, std::string_view message, json::object details = {}) {
    // `code` goes into the body for the client to tell errors apart, and `status` is the status of
    // the response.
    return {
        Json({{"code", code}, {"status", "refused"}, {"message", message}, {"details", details}}, status)};
}

/// Clients send passwords as this hash.
std::string Hash(std::string_view text) {
    // Gives 64 lower-case digits. The padding to two digits matters, since byte 10 must become
    // "0a". The login compares the text exactly, so upper-case digits wouldn't match.
    unsigned char hash[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(text.data()), text.size(), hash);
    std::string digits;
    for (const unsigned char byte : hash) digits += fmt::format("{:02x}", byte);
    return digits;
}

// Searches by any member, here "email" or "id", and returns a reference into the world's document.
// An unknown e-mail gives the same error as a wrong password, so the reply doesn't tell which of
// them was wrong.
const json::object& FindAccount(World& world, std::string_view member, const json::value& value) {
    for (const json::value& account : world["accounts"].at("accounts").as_array()) {
        if (account.at(member) == value) return account.get_object();
    }
    throw AccountError(401, 401010, "Wrong e-mail or password");
}

/// Returns one of the durations in accounts.json.
long Seconds(World& world, std::string_view name) {
    return world["accounts"].at(name).to_number<long>();
}

// Contains just the account's id, from which the later requests find the account again.
Response AccountToken(World& world, const json::object& account) {
    const long seconds = Seconds(world, "tokenSeconds");
    return Json({{"accessToken", Token::Make("account", {{"id", account.at("id")}}, seconds)}});
}

// `clientID` is the player in the game and `userID` the account, which have separate ids. The
// addresses are copied from the player's profile, so both must exist there.
Response GameToken(World& world, const json::object& account) {
    const json::object& profile = world.Player(account.at("player").as_string()).at("profile").as_object();
    json::object claims{{"clientID", account.at("player")}, {"userID", account.at("id")}};
    for (const char* address : {"primaryAddress", "secondaryAddress"}) claims[address] = profile.at(address);
    return Json({{"gameToken", Token::Make("game", std::move(claims), Seconds(world, "tokenSeconds"))}});
}

} // namespace

// The handlers keep references to `world` and `puzzles`, so both must outlive the routes.
void AddSignIn(Routes& routes, World& world, Puzzles& puzzles) {
    routes.On("POST", "/captcha-srv/check", [&](const Request&) {
        // Shared by all requests, so that each puzzle has its own id, from "puzzle-1" on. It needs
        // no lock, because the server handles everything on one thread.
        static int count = 0;
        count++;
        const std::string id = fmt::format("puzzle-{}", count);
        const std::string image = puzzles.Create(id);
        const auto solution = puzzles.GetSolution(id); // so that tests can solve it
        return Json({{"id", id}, {"image", image}, {"solution", solution}});
    });
    routes.On("POST", "/captcha-srv/submit", [&](const Request& request) {
        const JsonBody body = request.ParseBody();
        const std::string id(body.at("id").as_string());
        // A wrong answer is a normal reply without a token, not an error.
        if (!puzzles.CheckAnswer(id, body.at("result").as_int64()))
            return Json({{"result", {{"status", "wrong"}}}});
        const std::string token = Token::Make("captcha", {}, Seconds(world, "codeSeconds"));
        return Json({{"result", {{"status", "right"}}}, {"token", token}});
    });

    routes.On("POST", "/v2/public/auth/login", [&](const Request& request) {
        Token::Verify("captcha", request.Header("x-captcha")); // throws if no captcha was solved
        const JsonBody body = request.ParseBody();
        const json::object& account = FindAccount(world, "email", body.at("email"));
        // The accounts hold the password itself and the client sends its hash, so the stored one
        // is hashed for the comparison.
        if (Hash(account.at("password").as_string()) != body.at("password").as_string()) {
            throw AccountError(401, 401010, "Wrong e-mail or password");
        }
        if (!account.contains("code")) return AccountToken(world, account);
        const std::string token =
            Token::Make("code", {{"id", account.at("id")}}, Seconds(world, "codeSeconds"));
        // The password was right, but the client expects this step as an error. The token in its
        // details proves the first factor to the request below.
        throw AccountError(400, 400025, "A second factor is needed", {{"mfaToken", token}});
    });
    routes.On("POST", "/v2/public/users/me/settings/2fa/verify", [&](const Request& request) {
        const json::object claims = Token::Verify("code", Token::Bearer(request));
        const json::object& account = FindAccount(world, "id", claims.at("id"));
        // Compares JSON values, so a code stored as a string doesn't equal the same digits sent as
        // a number.
        if (account.at("code") != request.ParseBody().at("passCode"))
            throw AccountError(400, 400026, "Wrong code");
        return AccountToken(world, account);
    });

    // Two ways to get a game token. Both requests name their token "zemboToken", but the first one needs the
    // hub's token, and the second one an account token.
    routes.On("POST", "/v1/authentication/login-by-id-token", [&](const Request& request) {
        // The parsed body is a temporary that lives until the end of this statement. `claims` is a
        // separate object, but a view of the token's text kept for later would dangle.
        const json::object claims = Token::Verify("hub", request.ParseBody().at("zemboToken").as_string());
        return GameToken(world, FindAccount(world, "id", claims.at("id")));
    });
    routes.On("POST", "/v1/authentication/login-by-zembo-token", [&](const Request& request) {
        const json::object claims =
            Token::Verify("account", request.ParseBody().at("zemboToken").as_string());
        return GameToken(world, FindAccount(world, "id", claims.at("id")));
    });
}
