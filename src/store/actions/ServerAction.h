#pragma once

#include "engine/data/Json.h"
#include "store/StoreAction.h"

#include <string>

/// Puts the action of a server operation together. StoreActions' creators are made of it:
///
///     ActionPtr StoreActions::TakeFreeTeam(int teamID) {
///         return ServerAction(StoreActionType::TakeFreeTeam, EnvironmentConfig::TeamPrefix +
///         "/web2-teams/take-team")
///             .Put({{"teamID", teamID}})
///             .With("teamID", teamID)
///             .Then(GetPlayerTeams(20));
///     }
///
/// Without more it is a GET with the game token. Whatever is put into an address is escaped there, with
/// Address::Fill or Address::Query.
class ServerAction {
public:
    /// Of a StoreActionType or TrackingActionType.
    ServerAction(auto type, std::string address)
        : action(std::make_shared<StoreAction>(type)) {
        action->apiUrl = std::move(address);
        action->accessTokenType = StoreAction::TokenKind::Game;
    }

    // With a JSON body, or none when it is absent.
    ServerAction& Post(const Json& body = {});
    ServerAction& Put(const Json& body = {});
    ServerAction& Patch(const Json& body = {});
    ServerAction& Delete(const Json& body = {});

    /// For a record that the player may not have, such as his guild.
    ServerAction& MayBeNone();
    /// For a change of which the reducers know all as soon as it's done, such as who is no friend any more.
    ServerAction& PlainSuccessSuffices();
    /// For public reads, signing in, and outside services.
    ServerAction& WithoutToken();
    ServerAction& Header(const std::string& name, std::string value);
    /// A parameter for the reducers.
    ServerAction& With(const std::string& key, Any value);
    /// What is dispatched once the answer has been reduced, such as
    /// StoreActions::Persist<TeamsStateReducer>(), behind what follows already.
    ServerAction& Then(ActionPtr next);

    operator ActionPtr() const { return action; }

    /// The signed-in player's id, which many addresses name.
    static std::string MyId();

private:
    ServerAction& Send(StoreAction::ContentType type, const Json& body);

    ActionPtr action;
};
