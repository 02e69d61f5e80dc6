#include "Contracts.h"
#include "Market.h"
#include "Routes.h"
#include "Token.h"
#include "Topics.h"
#include "World.h"

#include <boost/json.hpp>
#include <fmt/core.h>

#include <algorithm>
#include <deque>
#include <optional>

namespace {

/// Returns the account and wallet of the player who is signed in at the hub.
json::object Authorize(World& world) {
    const json::object& hub = world["hub"];
    if (const json::value* code = hub.if_contains("errorCode")) return {{"errorCode", *code}};
    for (const json::value& account : world["accounts"].at("accounts").as_array()) {
        if (account.at("email") != hub.at("account")) continue;
        const json::object& profile =
            world.Player(account.at("player").as_string()).at("profile").as_object();
        const json::value& identity = profile.at("primaryAddress");
        const json::value& secondary = profile.at("secondaryAddress");
        const std::string token = Token::Make("hub", {{"id", account.at("id")}},
                                              world["accounts"].at("tokenSeconds").to_number<long>());
        return {{"address", identity},
                {"data", token},
                {"idToken", token},
                {"accountWallet", {{"identity", identity}, {"secondary", secondary}}}};
    }
    return {{"errorCode", "not-signed-in"}};
}

/// The wallets of all players with an account. "wallet" in hub.json says how the player reacts to requests:
/// "yes", "no", or not at all.
class Wallet {
public:
    Wallet(World& world, Timers& timers)
        : world(world)
        , timers(timers) {}

    /// Returns the response; empty if the player doesn't react.
    std::optional<json::object> Handle(const json::object& event) {
        const json::value& mood = world["hub"].at("wallet");
        if (mood == "no") return Refuse(4001, "The player said no.");
        if (mood != "yes") return std::nullopt; // the player doesn't react
        try {
            const json::value* from = event.if_contains("from");
            if (!from || !IsHere(*from)) return Refuse(4100, "That's another player's wallet.");
            const std::string owner(from->as_string());
            return json::object{{"type", "success"}, {"data", Sign(owner, event.at("data").as_object())}};
        } catch (const std::exception& error) {
            return Refuse(-32000, error.what());
        }
    }

private:
    bool IsHere(const json::value& address) {
        const json::array& accounts = world["accounts"].at("accounts").as_array();
        return std::ranges::any_of(accounts, [&](const json::value& account) {
            const json::object& player = world.Player(account.at("player").as_string());
            return player.at("profile").at("primaryAddress") == address;
        });
    }

    static json::object Refuse(int code, const char* message) {
        return {{"type", "fail"}, {"error", {{"code", code}, {"message", message}}}};
    }

    /// Returns the signature of a document, or the number of a transaction, which runs a second later.
    std::string Sign(const std::string& owner, const json::object& request) {
        const json::value& params = request.at("params");
        if (request.at("method") == "eth_signTypedData_v4")
            return Market::SignOrder(world, owner, std::string(params.as_string()));
        const json::object& transaction = params.as_object();
        if (transaction.at("from") != json::value(owner))
            throw std::runtime_error("Sender and signer differ");
        Contracts::Simulate(world, owner, transaction);
        constexpr double blockTime = 1;
        const auto execute = [this, owner, transaction] {
            // Removes this transaction's own timer. Timers keeps this function until it returns.
            waiting.pop_front();
            Contracts::Execute(world, owner, transaction);
        };
        waiting.push_back(timers.After(blockTime, execute));
        count++;
        return fmt::format("0x{:064x}", count);
    }

    World& world;
    Timers& timers;
    std::deque<Timer> waiting; ///< Transactions, oldest first.
    int count = 0;
};

} // namespace

/// The hub application that runs beside the game, in which players sign in and confirm transactions.
void AddHub(Routes& routes, World& world, Timers& timers) {
    const auto wallet = std::make_shared<Wallet>(world, timers);
    routes.On("GET", "/", [&world, wallet](const Request& request) {
        if (world["hub"].at("session") != json::value(request.Query("sessionId"))) {
            throw GameError(401, 401020, "The hub doesn't know this session");
        }
        Response response;
        response.status = 101;
        response.connection = std::make_shared<Connection>();
        response.connection->onMessage = [&world, wallet](const std::string& message) -> std::string {
            const json::object event = json::parse(message).as_object();
            const bool isSignIn = event.at("eventName") == "id:token:request";
            const std::optional<json::object> reply = isSignIn ? Authorize(world) : wallet->Handle(event);
            // An empty text isn't sent.
            return reply ? json::serialize(json::object{{"state", event.at("state")}, {"data", *reply}}) : "";
        };
        return response;
    });
}
