/*
 * Wraps the handlers for signed-in players, so that they get the player's record and the body
 * ready, and a change that fails midway is undone. The lambdas capture the world and the document
 * names rather than `this`, so a Visits object may be gone once its routes are added.
 */
#include "Visits.h"

#include "Token.h"
#include "World.h"

namespace {

Visit Greet(World& world, const Request& request) {
    std::string id = Token::Player(request);
    // Must come before `id` is moved away below.
    json::object& player = world.Player(id);
    return {request, std::move(id), player, request.Json()};
}

} // namespace

Visits::Visits(Routes& routes, World& world, std::vector<std::string> others)
    : routes(routes)
    , world(world)
    , documents(std::move(others)) {
    documents.emplace_back("players");
}

void Visits::OnGet(std::string path, Handler handler) const {
    routes.On("GET", std::move(path), [&world = world, handler = std::move(handler)](const Request& request) {
        return handler(Greet(world, request));
    });
}

void Visits::OnChange(std::string method, std::string path, Handler handler) const {
    routes.On(std::move(method), std::move(path),
              [&world = world, documents = documents, handler = std::move(handler)](const Request& request) {
                  std::vector<json::object> before;
                  // Handlers edit the documents in place, so whole copies are needed to undo a
                  // change.
                  for (const std::string& name : documents) before.push_back(world[name]);
                  try {
                      Answer answer = handler(Greet(world, request));
                      for (const std::string& name : documents) world.Keep(name);
                      return answer;
                  } catch (...) {
                      // The copies are in the same order as the names.
                      for (std::size_t i = 0; i < documents.size(); i++)
                          world[documents[i]] = std::move(before[i]);
                      throw;
                  }
              });
}
