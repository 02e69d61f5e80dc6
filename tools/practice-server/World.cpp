#include "World.h"

#include "Dates.h"
#include "Http.h"

#include <boost/json.hpp>
#include <fmt/format.h>

#include <charconv>
#include <fstream>
#include <iterator>

namespace fs = std::filesystem;

namespace {

std::string ReadFile(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

std::string Replace(std::string text, std::string_view mark, std::string_view value) {
    for (size_t at = 0; (at = text.find(mark, at)) != std::string::npos;)
        text.replace(at, mark.size(), value);
    return text;
}

/// Fills in what the files can't know: the server's address, and days counted from today.
std::string Fill(const std::string& file, const std::string& host) {
    std::string text = Replace(file, "{host}", host);
    for (size_t at = 0; (at = text.find("{day", at)) != std::string::npos;) {
        const size_t end = text.find('}', at);
        if (end == std::string::npos) break;
        int days = 0;
        const size_t digits = at + (text[at + 4] == '+' ? 5 : 4);
        std::from_chars(text.data() + digits, text.data() + end, days);
        text.replace(at, end + 1 - at, Dates::In(days * 86400L));
    }
    return text;
}

void Lay(const json::object& changes, json::object& over) {
    for (const auto& [key, value] : changes) {
        if (value.is_null()) {
            over.erase(key);
        } else if (value.is_object() && over.contains(key) && over.at(key).is_object()) {
            Lay(value.get_object(), over.at(key).get_object());
        } else {
            over[key] = value;
        }
    }
}

/// Adds what is missing.
void Complete(json::object& object, const json::object& defaults) {
    for (const auto& [key, value] : defaults) {
        const auto [member, isNew] = object.emplace(key, value);
        if (!isNew && value.is_object() && member->value().is_object())
            Complete(member->value().get_object(), value.get_object());
    }
}

std::unique_ptr<json::object> ReadDocument(const fs::path& path, const std::string& host) {
    boost::system::error_code error;
    json::value value = json::parse(Fill(ReadFile(path), host), error);
    if (error || !value.is_object()) return nullptr;
    return std::make_unique<json::object>(std::move(value.get_object()));
}

} // namespace

World::World(fs::path data, fs::path state, std::string host)
    : data(std::move(data))
    , state(std::move(state))
    , host(std::move(host)) {
    Read();
}

World::~World() = default;

void World::Read() {
    documents.clear();
    for (const auto& entry : fs::directory_iterator(data)) {
        if (entry.path().extension() != ".json") continue;
        auto& document = documents[entry.path().stem()];
        if (const fs::path kept = state / entry.path().filename(); !state.empty() && fs::exists(kept)) {
            document = ReadDocument(kept, host);
            std::error_code ignored;
            if (!document) fs::rename(kept, kept.string() + ".broken", ignored);
        }
        if (!document) document = ReadDocument(entry.path(), host);
        if (!document) throw std::runtime_error(entry.path().string() + " holds no JSON object");
    }
    // Players who have come into the world since it was kept, and what has been added to the others
    const auto files = ReadDocument(data / "players.json", host);
    for (const auto& [id, player] : *files) {
        json::object& known = (*this)["players"].emplace(id, player).first->value().as_object();
        for (const auto& [name, value] : player.as_object()) known.emplace(name, value);
    }
    for (const auto& [id, player] : (*this)["players"]) AddPlayer(id, {});
}

json::object& World::operator[](const std::string& document) {
    const auto found = documents.find(document);
    if (found == documents.end()) throw std::runtime_error("The practice world has no " + document);
    return *found->second;
}

json::object& World::Player(std::string_view clientId) {
    json::value* player = (*this)["players"].if_contains(clientId);
    if (!player) throw GameError(404, 404001, "No such player");
    return player->as_object();
}

json::object& World::AddPlayer(const std::string& clientId, const json::object& player) {
    json::object& added = (*this)["players"].emplace(clientId, player).first->value().as_object();
    const std::string newcomer = json::serialize((*this)["newcomer"]);
    Complete(added, json::parse(Replace(newcomer, "{id}", clientId)).as_object());
    return added;
}

void World::Change(const std::string& document, const json::object& changes) {
    Lay(changes, (*this)[document]);
}

std::string World::FillIn(const std::string& text) const {
    return Fill(text, host);
}

void World::Keep(const std::string& document) {
    if (state.empty()) return;
    const fs::path file = state / (document + ".json"), fresh = state / (document + ".new");
    std::error_code error;
    fs::create_directories(state, error);
    std::ofstream stream(fresh);
    stream << (*this)[document];
    stream.close();
    if (stream) fs::rename(fresh, file, error);
    if (stream && !error) return;
    // The old file stays, and the world goes on without the new one.
    fmt::print(stderr, "Can't write {}\n", file.string());
    fs::remove(fresh, error);
}

void World::Reset() {
    for (const auto& [name, document] : documents) {
        if (!state.empty()) fs::remove(state / (name + ".json"));
    }
    Read();
}
