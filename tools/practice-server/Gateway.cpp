/*
 * Simulates services outside the game from the world's data: a JSON-RPC gateway to a chain, token
 * balances of a wallet, exchange rates and tournament brackets. All but the exchange rates check a
 * key before they look at anything else. A wrong key or an unknown bracket is reported in an
 * "errors" list through RequestError, while a failed contract call is reported inside a normal
 * JSON-RPC response.
 */
#include "Contracts.h"
#include "Diary.h"
#include "JsonBody.h"
#include "Ledger.h"
#include "Routes.h"
#include "Topics.h"
#include "World.h"

#include <fmt/core.h>

#include <algorithm>

namespace {

/// Checks the key for a service outside the game. These services don't know players' tokens.
void CheckKey(World& world, const Request& request, const char* header, const char* name) {
    // `name` selects the expected key in the chain's data. If the data has no such entry, `at`
    // throws, so the request doesn't get through.
    if (world["chain"].at(name) != json::value(request.Header(header)))
        throw RequestError(Json({{"errors", {{{"detail", "This key opens another door."}}}}}, 401));
}

// Tells just two cases apart: the transaction count of a wallet, and everything else, which is
// treated as a contract call. The id is sent back so that clients can match answers to their
// requests.
Response HandleRpc(World& world, const JsonBody& request) {
    const json::object& chain = world["chain"];
    json::object response{{"id", request.at("id")}, {"jsonrpc", "2.0"}};
    // Outside the try block below, so a request without parameters fails as a whole instead of
    // getting a JSON-RPC error.
    const json::value& parameter = request.at("params").at(0); // a wallet, or else a contract call
    if (request.at("method") == "eth_getTransactionCount") {
        // In the data, all wallets but the "fresh" ones have sent some transactions before the game.
        const bool isFresh = std::ranges::count(chain.at("fresh").as_array(), parameter) > 0;
        const std::int64_t sentBefore = isFresh ? 0 : chain.at("transactions").as_int64();
        const json::object& sentByWallet = world["wallets"].at("sent").as_object();
        const std::int64_t sentHere = Diary::Get(sentByWallet, parameter.as_string()); // 0 if there is none
        // Hexadecimal with prefix, as this protocol writes numbers: 12 transactions before and 3
        // here give "0xf", and none at all gives "0x0".
        response["result"] = fmt::format("{:#x}", sentBefore + sentHere);
        return Json(response);
    }
    // JSON-RPC clients look for errors in the body, so a failed call becomes an "error" member. A
    // missing "to" or "data" ends up there too.
    try {
        response["result"] = Contracts::Query(world, std::string(parameter.at("to").as_string()),
                                              std::string(parameter.at("data").as_string()));
    } catch (const std::exception& error) {
        response["error"] = {{"code", -32000}, {"message", error.what()}};
    }
    return Json(response);
}

/// Returns a tournament in the bracket service's format.
Response ShowBracket(const json::object& bracket) {
    json::array included;
    // Pairs the type name of an entry with the list it comes from. Participants and matches share
    // one "included" list, where clients tell them apart by "type".
    for (const auto& [type, list] : {std::pair("participant", "participants"), {"match", "matches"}}) {
        for (const json::value& one : bracket.at(list).as_array())
            included.push_back(
                {{"type", type}, {"id", std::to_string(one.at("id").as_int64())}, {"attributes", one}});
    }
    const json::value& tournament = bracket.at("tournament");
    return Json({{"data",
                  {{"type", "tournament"},
                   {"id", std::to_string(tournament.at("id").as_int64())},
                   {"attributes", tournament}}},
                 {"included", included}});
}

} // namespace

/// The services outside the game: the gateway to a simulated chain, and the bracket service.
void AddGateway(Routes& routes, World& world) {
    routes.On("POST", "/gateway/rpc", [&](const Request& request) {
        CheckKey(world, request, "x-api-key", "gatewayKey");
        return HandleRpc(world, request.ParseBody());
    });
    routes.On("POST", "/gateway/nimbex/vantu/web3/v2/accounts/*/contracts", [&](const Request& request) {
        CheckKey(world, request, "x-api-key", "gatewayKey");
        // A copy, as the owner and balance added below belong to this one answer and mustn't get
        // into the shared list of tokens.
        json::array items = world["chain"].at("tokens").as_array();
        for (json::value& item : items) {
            const std::string token(item.at("contractAddress").as_string());
            item.as_object()["ownerAddress"] = request.pathParameters[0];
            // Sent as text, since a large amount could lose digits as a JSON number.
            item.as_object()["balance"] = Ledger(world).GetBalance(request.pathParameters[0], token).str();
        }
        return Json({{"result", {{"items", items}}}});
    });
    routes.On("GET", "/exchange-rates", [&](const Request&) { return Json(world["chain"].at("rates")); });
    routes.On("GET", "/brackets/v2.1/tournaments/*.json", [&](const Request& request) {
        CheckKey(world, request, "authorization", "bracketKey");
        // The parameter is the part in place of the star, without ".json". A lookup that gives
        // null instead of throwing leaves room for an answer in this service's own error format.
        const json::value* bracket = world["brackets"].if_contains(request.pathParameters[0]);
        if (!bracket) throw RequestError(Json({{"errors", {{{"detail", "No such bracket"}}}}}, 404));
        return ShowBracket(bracket->as_object());
    });
}
