/*
 * Looks up service entries by name and puts the current server into their placeholders. The file
 * and the server are kept in function statics that are filled on first use, and SetServer affects
 * later calls of Get, but not texts that were already returned.
 */
#include "config/Services.h"

#include "engine/core/Log.h"
#include "engine/core/Resources.h"
#include "engine/data/Json.h"
#include "engine/net/Address.h"

#include <cstdlib>

namespace Services {

namespace {

const Json& File() {
    static Json file;
    if (file.IsAbsent()) file = Json::Parse(Resources::Read("configs/services.json").value_or(""));
    return file;
}

std::string& Server() {
    static std::string server;
    const char* own = std::getenv("CLIENT_SERVER");
    // A variable that is set but empty counts as unset. An address given to SetServer wins over
    // both sources, unless it is empty.
    if (server.empty()) server = own && *own ? own : File()["server"].Text();
    return server;
}

// Replaces the first occurrence only, and leaves a text without the mark as it is.
void Replace(std::string& text, std::string_view mark, const std::string& value) {
    const std::size_t place = text.find(mark);
    if (place != text.npos) text.replace(place, mark.size(), value);
}

} // namespace

std::string Get(std::string_view name) {
    const Json& service = File()["services"][name];
    std::string text = service.Text();
    if (service.IsAbsent()) Log::Error("services.json has no {}", name);
    Replace(text, "{server}", GetServer());
    // If the server's address can't be parsed, "{port}" stays in the text.
    if (const auto server = Address::Parse(GetServer()))
        Replace(text, "{port}", std::to_string(server->EffectivePort()));
    return text;
}

const std::string& GetServer() {
    return Server();
}

void SetServer(std::string address) {
    Server() = std::move(address);
}

} // namespace Services
