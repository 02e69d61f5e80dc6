/*
 * Connects players' battle links with the lobby in both directions. Incoming messages pass through
 * HandleMessage, which insists on authentication before the lobby sees a request, and outgoing
 * ones go through the functions of MakePost. Both sides rely on Connection::player: SignIn sets
 * it, and from then on it identifies the sender and selects the links that receive a player's
 * messages. An empty name means that nobody is signed in on that connection.
 */
#include "BattleLink.h"

#include "Connections.h"
#include "Lobby.h"
#include "Routes.h"
#include "Scheduler.h"
#include "Token.h"
#include "Topics.h"

#include <boost/json.hpp>

namespace {

constexpr const char* path = "/battle";

/// Signs the connection in and returns an error, if any. A player's new connection replaces the old one.
std::string_view SignIn(Connections& connections, Connection& connection, const json::object& data) {
    try {
        const json::object claims = Token::Verify("game", data.at("access_token").as_string());
        if (claims.at("clientID") != data.at("client_id")) return "The token belongs to somebody else";
    } catch (const RequestError&) {
        return "The token is not valid";
    }
    const std::string player(data.at("client_id").as_string());
    for (const auto& other : connections.Find(path)) {
        // Signing in again over the same connection must not terminate it, so it is skipped here.
        if (other->player != player || other.get() == &connection) continue;
        other->sendText(R"({"message":"connection_terminated"})");
        // Without a name the old link gets no more of the player's messages, and further requests
        // over it are told to authenticate first.
        other->player.clear();
    }
    connection.player = player;
    return {};
}

void HandleMessage(const std::string& message, Connections& connections, Connection& connection, Lobby& lobby,
                   Scheduler& scheduler) {
    const json::object request = json::parse(message).as_object();
    const std::int64_t id = request.at("id").as_int64();
    const json::object& data = request.at("data").as_object();
    // For example, id 773 is 0x305, so the kind is 5. The reply repeats the whole id, upper bytes
    // included, which lets the client match it to its request.
    const auto kind = static_cast<BattleRequest>(id & 0xFF); // the id's lowest byte
    const Reply reply = [&](std::string_view error, const json::object& result) {
        json::object text{{"id", id}, {"success", error.empty()}};
        if (error.empty()) {
            text["data"] = result;
        } else {
            text["error"] = error;
        }
        connection.sendText(json::serialize(text));
    };
    if (kind == BattleRequest::Authenticate) {
        const std::string_view error = SignIn(connections, connection, data);
        // The reply goes out before the lobby hears of the player, so it precedes whatever the
        // lobby sends in response to the connection.
        reply(error, {});
        if (error.empty()) lobby.OnConnected(connection.player, scheduler.Now());
    } else if (connection.player.empty()) {
        reply("Authenticate first", {});
    } else {
        lobby.HandleRequest(connection.player, kind, data, scheduler.Now(), reply);
    }
    scheduler.RunDueJobs();
}

} // namespace

Post MakePost(Connections& connections) {
    // The functions below copy this helper, but the helper refers to the connections, which must
    // therefore outlive the returned Post.
    const auto forLinkOf = [&connections](const std::string& player, auto action) {
        for (const auto& connection : connections.Find(path)) {
            if (connection->player == player) action(*connection);
        }
    };
    Post post;
    post.isConnected = [=](const std::string& player) {
        bool isThere = false;
        forLinkOf(player, [&](Connection&) { isThere = true; });
        return isThere;
    };
    post.sendText = [=](const std::string& player, const std::string& text) {
        forLinkOf(player, [&](Connection& connection) { connection.sendText(text); });
    };
    post.sendFrame = [=](const std::string& player, const std::string& frame) {
        forLinkOf(player, [&](Connection& connection) { connection.sendBytes(frame); });
    };
    return post;
}

/// Signs players in and passes their messages on to the lobby.
void AddBattleLink(Routes& routes, Connections& connections, Lobby& lobby, Scheduler& scheduler) {
    routes.On("GET", path, [&](const Request&) {
        const auto connection = std::make_shared<Connection>();
        // The callback is stored in the connection it uses. A shared pointer here would make the
        // connection own itself, and it would never be freed.
        connection->onMessage = [&, self = connection.get()](const std::string& message) {
            HandleMessage(message, connections, *self, lobby, scheduler);
            return std::string(); // the reply was sent already
        };
        Response response;
        response.status = 101; // switching protocols
        response.connection = connection;
        return response;
    });
}
