#pragma once

#include "Routes.h"
#include "Wish.h"

class World;

/// A signed-in player asks for something.
struct Visit {
    const Request& request;
    const std::string id;
    json::object& player; ///< All that is kept of them.
    const Wish wish;      ///< The body.

    const std::string& Part() const { return request.parts.at(0); }
};

/// Adds the paths of a topic that are for signed-in players.
class Visits {
public:
    using Handler = std::function<Answer(const Visit& visit)>;

    /// Names the documents that this topic may change besides the players.
    Visits(Routes& routes, World& world, std::vector<std::string> documents = {});

    void OnGet(std::string path, Handler handler) const;

    /// What the handler changes is kept. When it refuses, nothing has changed.
    void OnChange(std::string method, std::string path, Handler handler) const;

private:
    Routes& routes;
    World& world;
    std::vector<std::string> documents;
};
