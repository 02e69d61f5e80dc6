/*
 * Wraps handlers so that they receive the signed-in player's record and the parsed body. Routes
 * added with OnGet just run the handler, while those added with OnChange treat it as a transaction
 * over the listed documents: copy, run, then keep or restore.
 */
#include "PlayerRoutes.h"

#include "Token.h"
#include "World.h"

namespace {

PlayerCall ReadCall(World& world, const Request& request) {
    std::string id = Token::Player(request);
    json::object& player = world.Player(id);
    return {request, std::move(id), player, request.ParseBody()};
}

} // namespace

PlayerRoutes::PlayerRoutes(Routes& routes, World& world, std::vector<std::string> others)
    : routes(routes)
    , world(world)
    , documents(std::move(others)) {
    // Every handler gets a mutable player record, so this document is always saved and restored.
    documents.emplace_back("players");
}

void PlayerRoutes::OnGet(std::string path, Handler handler) const {
    // The route captures the world and not this object, which may therefore be a temporary; the
    // world must outlive the routes.
    routes.On("GET", std::move(path), [&world = world, handler = std::move(handler)](const Request& request) {
        return handler(ReadCall(world, request));
    });
}

void PlayerRoutes::OnChange(std::string method, std::string path, Handler handler) const {
    routes.On(std::move(method), std::move(path),
              [&world = world, documents = documents, handler = std::move(handler)](const Request& request) {
                  // These are full copies, taken before the handler can touch anything, in the
                  // order of the names.
                  std::vector<json::object> before;
                  for (const std::string& name : documents) before.push_back(world[name]);
                  try {
                      Response response = handler(ReadCall(world, request));
                      for (const std::string& name : documents) world.Keep(name);
                      return response;
                  } catch (...) { // a request that fails must change nothing
                      for (std::size_t i = 0; i < documents.size(); i++)
                          world[documents[i]] = std::move(before[i]);
                      throw;
                  }
              });
}
