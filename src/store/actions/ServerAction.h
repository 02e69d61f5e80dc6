#pragma once

#include "engine/data/Json.h"
#include "store/StoreAction.h"

#include <string>

/// Builds an action that sends a request to a server. The functions in StoreActions use it:
///
///     ActionPtr StoreActions::TakeFreeTeam(int teamID) {
///         return ServerAction(Type::TakeFreeTeam, TeamPrefix + "/web2-teams/take-team")
///             .Put({{"teamID", teamID}})
///             .With("teamID", teamID)
///             .Then(GetPlayerTeams(20));
///     }
///
/// By default it sends a GET with the game token. Escape all values in the address with
/// Address::Fill or Address::Query.
class ServerAction {
public:
    /// `type` is a StoreActionType or a TrackingActionType.
    ServerAction(auto type, std::string address)
        : action(std::make_shared<StoreAction>(type)) {
        action->apiUrl = std::move(address);
        action->accessTokenType = StoreAction::TokenKind::Game;
    }

    // Send `body` as JSON. If it's absent, the request has no body.
    ServerAction& Post(const Json& body = {});
    ServerAction& Put(const Json& body = {});
    ServerAction& Patch(const Json& body = {});
    ServerAction& Delete(const Json& body = {});

    /// For records that don't always exist, such as the player's guild. If there is none, the answer is an
    /// empty record instead of an error.
    ServerAction& MayBeMissing();
    /// For changes that the reducers can apply without details from the answer, such as removing a friend.
    ServerAction& PlainSuccessSuffices();
    /// Sends no token. For public data, signing in, and external services.
    ServerAction& WithoutToken();
    ServerAction& Header(const std::string& name, std::string value);
    /// Adds a parameter for the reducers.
    ServerAction& With(const std::string& key, Any value);
    /// Adds an action that is dispatched when this one is reduced, such as
    /// StoreActions::Persist<TeamsStateReducer>(). If there are others already, it comes after them.
    ServerAction& Then(ActionPtr next);

    operator ActionPtr() const { return action; }

    /// The id of the signed-in player.
    static std::string MyId();

private:
    ServerAction& Send(StoreAction::ContentType type, const Json& body);

    ActionPtr action;
};
