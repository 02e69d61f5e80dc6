#include "Files.h"
#include "Routes.h"
#include "Topics.h"
#include "World.h"

#include <boost/json.hpp>

/// What the client reads before anybody signs in: the remote configuration, whether the servers are up, and
/// the terms.
void AddConfiguration(Routes& routes, World& world) {
    routes.On("GET", "/content/vexo-app-config-base-*.json", [&](const Request& request) {
        json::object configuration = world["configuration"];
        // The same file serves all profiles. That of "production" comes in two editions.
        const std::string& profile = request.parts[0];
        configuration["overrideFields"].as_object()["profileName"] = profile.substr(0, profile.find("-t"));
        return Json(configuration);
    });
    routes.On("GET", "/content/maintenance.json", [&](const Request&) { return Json(world["maintenance"]); });
    routes.On("GET", "/terms", [&](const Request& request) {
        return Files::Send(world.data / "content", "terms.html", request);
    });
}
