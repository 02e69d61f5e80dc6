#pragma once

#include "JsonBody.h"
#include "Routes.h"

class World;

/// A request from a signed-in player.
struct PlayerCall {
    const Request& request;
    const std::string id;
    json::object& player; ///< The player's record in the document "players".
    const JsonBody body;

    const std::string& PathParameter() const { return request.pathParameters.at(0); }
};

/// Adds routes for signed-in players.
class PlayerRoutes {
public:
    using Handler = std::function<Response(const PlayerCall& call)>;

    /// `documents` are those that the handlers may change besides "players".
    PlayerRoutes(Routes& routes, World& world, std::vector<std::string> documents = {});

    void OnGet(std::string path, Handler handler) const;

    /// Saves the handler's changes, or undoes them if it throws.
    void OnChange(std::string method, std::string path, Handler handler) const;

private:
    Routes& routes;
    World& world;
    std::vector<std::string> documents;
};
