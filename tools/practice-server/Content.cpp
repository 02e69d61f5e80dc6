#include "Files.h"
#include "Pack.h"
#include "Routes.h"
#include "Topics.h"
#include "World.h"

#include <boost/json.hpp>

namespace {

/// The file of one key of a pack: the documents that packs.json lists for it, each under its record's name.
std::string Build(World& world, const json::object& records) {
    Pack pack;
    for (const auto& [name, document] : records) {
        pack.Add(name, json::serialize(world[std::string(document.as_string())]));
    }
    return pack.Finish();
}

const json::object& FindPack(World& world, const std::string& name) {
    const json::value* pack = world["packs"].if_contains(name);
    if (!pack) throw GameError(404, 404004, "No such pack");
    return pack->as_object();
}

} // namespace

/// The content host: packs made from the documents, and all other files as they lie in data/content.
void AddContent(Routes& routes, World& world) {
    routes.On("GET", "/content/packs/*.json", [&](const Request& request) {
        const json::object& pack = FindPack(world, request.parts[0]);
        json::array files;
        for (const auto& [key, records] : pack.at("files").as_object()) {
            const std::string bytes = Build(world, records.as_object());
            files.push_back(
                {{"format", "pak"}, {"key", key}, {"crc", Pack::Checksum(bytes)}, {"size", bytes.size()}});
        }
        const json::object dynamic{{"remotePath", pack.at("remotePath")}, {"items", files}};
        return Json({{"version", 2},
                     {"name", request.parts[0]},
                     {"buildTime", pack.at("buildTime")},
                     {"items", {{"dynamicConfigMeta", dynamic}}}});
    });
    routes.On("GET", "/content/packs/*/*_*.bytes", [&](const Request& request) {
        const json::value* records =
            FindPack(world, request.parts[0]).at("files").as_object().if_contains(request.parts[1]);
        if (!records) throw GameError(404, 404005, "No such file in the pack");
        Answer answer;
        answer.body = Build(world, records->as_object());
        answer.type = "application/octet-stream";
        return answer;
    });

    routes.On("GET", "/content/**", [&](const Request& request) {
        return Files::Send(world.data / "content", request.parts[0], request);
    });
}
