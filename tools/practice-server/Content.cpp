#include "Files.h"
#include "Pack.h"
#include "Routes.h"
#include "Topics.h"
#include "World.h"

#include <boost/json.hpp>

#include <fstream>
#include <iterator>
#include <set>

namespace fs = std::filesystem;

namespace {

/// Returns the folder, next to this program, with the files that the build made for a pack: a subfolder of
/// records for each configuration file, and one for each platform with files that are sent unchanged. The
/// folder may be missing.
fs::path GetBuiltFolder(const std::string& pack) {
    return fs::read_symlink("/proc/self/exe").parent_path() / "content" / fs::path(pack).filename();
}

std::string ReadFile(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

/// Sorts the paths, since the order of records changes the checksum, which is a part of the file's name.
template <class Entries>
std::set<fs::path> SortPaths(Entries entries) {
    return {begin(entries), end(entries)};
}

/// Returns the configuration files of a pack by their keys, ready to be sent. Their records are documents
/// listed in packs.json, and files made by the build.
std::map<std::string, std::string> BuildFiles(World& world, const std::string& name,
                                              const json::object& pack) {
    std::map<std::string, Pack> packs;
    for (const auto& [key, records] : pack.at("files").as_object()) {
        for (const auto& [record, document] : records.as_object())
            packs[key].Add(record, json::serialize(world[std::string(document.as_string())]));
    }
    const fs::path built = GetBuiltFolder(name);
    if (fs::is_directory(built)) {
        for (const fs::path& folder : SortPaths(fs::directory_iterator(built))) {
            // The platforms' folders contain no records. Their files are sent as they are.
            const bool isPlatform = pack.at("platforms").as_object().contains(folder.filename().string());
            if (isPlatform) continue;
            for (const fs::path& record : SortPaths(fs::directory_iterator(folder)))
                packs[folder.filename()].Add(record.filename().string(), ReadFile(record));
        }
    }
    std::map<std::string, std::string> files;
    for (const auto& [key, file] : packs) files[key] = file.Finish();
    return files;
}

const json::object& FindPack(World& world, const std::string& name) {
    const json::value* pack = world["packs"].if_contains(name);
    if (!pack) throw GameError(404, 404004, "No such pack");
    return pack->as_object();
}

} // namespace

/// The content host: packs made from the documents, and all other files from data/content.
void AddContent(Routes& routes, World& world) {
    routes.On("GET", "/content/packs/*.json", [&](const Request& request) {
        const std::string& name = request.pathParameters[0];
        const json::object& pack = FindPack(world, name);
        json::array files;
        for (const auto& [key, bytes] : BuildFiles(world, name, pack))
            files.push_back(
                {{"format", "pak"}, {"key", key}, {"crc", Pack::Checksum(bytes)}, {"size", bytes.size()}});
        json::object items{{"dynamicConfigMeta", {{"remotePath", pack.at("remotePath")}, {"items", files}}}};
        if (fs::is_directory(GetBuiltFolder(name)))
            items["addressableMeta"] = {{"remotePath", pack.at("remotePath")},
                                        {"items", pack.at("platforms")},
                                        {"labelGroups", pack.at("labelGroups")}};
        return Json({{"version", 2}, {"name", name}, {"buildTime", pack.at("buildTime")}, {"items", items}});
    });
    routes.On("GET", "/content/packs/*/*_*.bytes", [&](const Request& request) {
        const auto files =
            BuildFiles(world, request.pathParameters[0], FindPack(world, request.pathParameters[0]));
        const auto file = files.find(request.pathParameters[1]);
        if (file == files.end()) throw GameError(404, 404005, "No such file in the pack");
        Response response;
        response.body = file->second;
        response.type = "application/octet-stream";
        return response;
    });
    routes.On("GET", "/content/packs/*/**", [&](const Request& request) {
        FindPack(world, request.pathParameters[0]); // throws if there is no such pack
        return Files::Send(GetBuiltFolder(request.pathParameters[0]), request.pathParameters[1], request);
    });

    // These scripts contain placeholders such as "{host}".
    routes.On("GET", "/content/custom-layouts/*", [&](const Request& request) {
        Response response =
            Files::Send(world.dataFolder / "content/custom-layouts", request.pathParameters[0], request);
        response.body = world.ReplaceMarks(response.body);
        return response;
    });
    routes.On("GET", "/game/deeplink.html", [&](const Request& request) {
        return Files::Send(world.dataFolder / "content", "deeplink.html", request);
    });
    routes.On("GET", "/content/**", [&](const Request& request) {
        return Files::Send(world.dataFolder / "content", request.pathParameters[0], request);
    });
}
