#include "Files.h"
#include "Routes.h"
#include "Topics.h"
#include "World.h"

#include <boost/json.hpp>
#include <fmt/core.h>

/// The files that the client reads before signing in: the remote configuration, and whether the servers are
/// under maintenance. Also the pages that it opens in a browser.
void AddConfiguration(Routes& routes, World& world) {
    routes.On("GET", "/content/vexo-app-config-base-*.json", [&](const Request& request) {
        json::object configuration = world["configuration"];
        if (json::value* pass = configuration.at("config").as_object().if_contains("battlePass")) {
            // The content pack has seven banners: "season-2" to "season-8" for the seasons 2 to 8, and again
            // from "season-2" on for later ones.
            const std::int64_t season = world["season"].at("season").at("id").as_int64();
            pass->as_object().emplace("bonusBanner", fmt::format("season-{}", 2 + (season + 5) % 7));
        }
        // All profiles get the same configuration, with their own name in it. Clients append "-tak" or "-tik"
        // to the name "production".
        const std::string& profile = request.pathParameters[0];
        configuration["overrideFields"].as_object()["profileName"] = profile.substr(0, profile.find("-t"));
        return Json(configuration);
    });
    routes.On("GET", "/content/maintenance.json", [&](const Request&) { return Json(world["maintenance"]); });
    const auto addPage = [&](const char* path, const char* file) {
        routes.On("GET", path, [&world, file](const Request& request) {
            return Files::Send(world.dataFolder / "content", file, request);
        });
    };
    addPage("/terms", "terms.html");
    addPage("/lottery", "lottery.html");
    addPage("/stores/vintrel/*", "store.html");
}
