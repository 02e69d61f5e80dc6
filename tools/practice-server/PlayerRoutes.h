#pragma once

#include "JsonBody.h"
#include "Routes.h"

class World;

/// A signed-in player asks for something.
struct PlayerCall {
    const Request& request;
    const std::string id;
    json::object& player; ///< All that is kept of them.
    const JsonBody body;  ///< The body.

    const std::string& PathParameter() const { return request.pathParameters.at(0); }
};

/// Adds the paths of a topic that are for signed-in players.
class PlayerRoutes {
public:
    using Handler = std::function<Response(const PlayerCall& call)>;

    /// Names the documents that this topic may change besides the players.
    PlayerRoutes(Routes& routes, World& world, std::vector<std::string> documents = {});

    void OnGet(std::string path, Handler handler) const;

    /// What the handler changes is kept. When it refuses, nothing has changed.
    void OnChange(std::string method, std::string path, Handler handler) const;

private:
    Routes& routes;
    World& world;
    std::vector<std::string> documents;
};
