#include "World.h"

#include "Dates.h"
#include "Http.h"

#include <boost/json.hpp>
#include <fmt/format.h>

#include <charconv>
#include <fstream>
#include <iterator>
#include <optional>

namespace fs = std::filesystem;

namespace {

std::string ReadFile(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

std::string Replace(std::string text, std::string_view mark, std::string_view value) {
    for (size_t at = text.find(mark); at != std::string::npos; at = text.find(mark, at))
        text.replace(at, mark.size(), value);
    return text;
}

/// Replaces "{host}" with the server's address, and "{day+3}" with the time three days from now.
std::string FillInMarks(const std::string& file, const std::string& host) {
    std::string text = Replace(file, "{host}", host);
    constexpr std::string_view day = "{day";
    for (size_t at = text.find(day); at != std::string::npos; at = text.find(day, at)) {
        const size_t end = text.find('}', at);
        if (end == std::string::npos) break;
        int days = 0; // stays 0 for "{day}"
        size_t number = at + day.size();
        if (text[number] == '+') number++; // from_chars accepts only "-" as a sign
        std::from_chars(text.data() + number, text.data() + end, days);
        text.replace(at, end + 1 - at, Dates::FromNow(days * 86400L));
    }
    return text;
}

void Overlay(json::object& object, const json::object& changes) {
    for (const auto& [key, value] : changes) {
        if (value.is_null()) {
            object.erase(key);
        } else if (value.is_object() && object.contains(key) && object.at(key).is_object()) {
            Overlay(object.at(key).get_object(), value.get_object());
        } else {
            object[key] = value;
        }
    }
}

/// Adds missing members, also in nested objects.
void AddMissing(json::object& object, const json::object& defaults) {
    for (const auto& [key, value] : defaults) {
        const auto [member, isNew] = object.emplace(key, value);
        if (!isNew && value.is_object() && member->value().is_object())
            AddMissing(member->value().get_object(), value.get_object());
    }
}

json::object MakeNewcomer(const json::object& pattern, std::string_view id) {
    return json::parse(Replace(json::serialize(pattern), "{id}", id)).as_object();
}

/// Returns null if the file is missing or damaged.
std::unique_ptr<json::object> ReadDocument(const fs::path& path, const std::string& host) {
    boost::system::error_code error;
    json::value value = json::parse(FillInMarks(ReadFile(path), host), error);
    if (error || !value.is_object()) return nullptr;
    return std::make_unique<json::object>(std::move(value.get_object()));
}

/// Returns the members of an object, or the entries of a list by id; nullopt if they have no unique ids.
std::optional<json::object> GetEntries(const json::value& value) {
    if (value.is_object()) return value.get_object();
    if (!value.is_array()) return std::nullopt;
    json::object entries;
    for (const json::value& one : value.get_array()) {
        const json::value* id = one.is_object() ? one.get_object().if_contains("id") : nullptr;
        if (!id || !entries.emplace(json::serialize(*id), one).second) return std::nullopt;
    }
    return entries;
}

/// A three-way merge of the saved world (`kept`) and the data folder (`now`). Their common ancestor is what
/// the folder contained at the server's last start (`before`). If both have changed a value, the saved one
/// stays.
json::value Merge(const json::value& kept, const json::value& before, const json::value& now) {
    if (now == before) return kept;
    if (kept == before) return now;
    const auto keptEntries = GetEntries(kept);
    const auto oldEntries = GetEntries(before);
    const auto newEntries = GetEntries(now);
    if (!keptEntries || !oldEntries || !newEntries) return kept;
    json::object merged;
    for (const auto& [key, value] : *keptEntries) {
        const json::value* oldValue = oldEntries->if_contains(key);
        const json::value* newValue = newEntries->if_contains(key);
        if (oldValue && newValue) {
            merged[key] = Merge(value, *oldValue, *newValue);
        } else if (!oldValue || *oldValue != value) { // the world has added or changed this entry
            merged[key] = value;
        }
    }
    for (const auto& [key, value] : *newEntries) { // an old entry that `kept` lacks was deleted on purpose
        if (!oldEntries->contains(key)) merged.emplace(key, value);
    }
    if (kept.is_object()) return merged;
    json::array list;
    for (const auto& [key, value] : merged) list.push_back(value);
    return list;
}

/// Guesses the `before` for Merge, which older servers didn't save. Merge keeps the saved value where
/// `before` equals `now`, so the guess is `now` without the entries that Merge has to add.
json::value GuessBefore(const json::value& kept, const json::value& now, int depth = 2) {
    const auto keptEntries = GetEntries(kept);
    const auto newEntries = GetEntries(now);
    if (depth == 0 || !keptEntries || !newEntries) return now;
    json::object before;
    for (const auto& [key, value] : *newEntries) {
        // An entry that the saved world lacks is new in the folder. This is only likely on the two upper
        // levels: further down, it may have been deleted in the game, for instance a member who left a guild.
        if (const json::value* keptEntry = keptEntries->if_contains(key))
            before[key] = GuessBefore(*keptEntry, value, depth - 1);
    }
    return before;
}

} // namespace

World::World(fs::path dataFolder, fs::path stateFolder, std::string host)
    : dataFolder(std::move(dataFolder))
    , stateFolder(std::move(stateFolder))
    , host(std::move(host)) {
    Read();
}

World::~World() = default;

void World::Read() {
    documents.clear();
    // Placeholders such as "{day+3}" are relative to the day on which the world began.
    const auto calendar = stateFolder.empty() ? nullptr : ReadDocument(stateFolder / "calendar.json", host);
    const Dates::ScopedTime beginning(
        Dates::Parse(calendar ? std::string(calendar->at("began").as_string()) : Dates::Now()));
    for (const auto& entry : fs::directory_iterator(dataFolder)) {
        if (entry.path().extension() != ".json") continue;
        auto document = ReadDocument(entry.path(), host);
        if (!document) throw std::runtime_error(entry.path().string() + " doesn't contain a JSON object");
        documents[entry.path().stem()] = std::move(document);
    }
    AddMissingPlayerFields();
    if (stateFolder.empty()) return;
    ReadState();
    AddMissingPlayerFields(); // of players who are only in the saved world
}

void World::AddMissingPlayerFields() {
    for (auto& [id, player] : (*this)["players"])
        AddMissing(player.as_object(), MakeNewcomer((*this)["newcomer"], id));
}

void World::ReadState() {
    json::object now;
    for (const auto& [name, document] : documents) now[name] = *document;
    const auto before = ReadDocument(stateFolder / "data.json", host);
    for (const auto& [name, document] : documents) {
        const fs::path file = stateFolder / (name + ".json");
        if (!fs::exists(file)) continue;
        const auto kept = ReadDocument(file, host);
        if (!kept) {
            std::error_code ignored;
            fs::rename(file, file.string() + ".broken", ignored);
            continue;
        }
        const json::value keptValue(*kept);
        const json::value& newValue = now.at(name);
        const json::value* known = before ? before->if_contains(name) : nullptr;
        const json::value oldValue = known ? *known : GuessBefore(keptValue, newValue);
        *document = Merge(keptValue, oldValue, newValue).as_object();
        if (name == "players") { // friends, guilds and tournaments refer to them
            for (const auto& [id, player] : *kept) document->emplace(id, player);
        }
        if (*document != *kept) Keep(name);
    }
    if (!before || *before != now) Write("data", now);
}

json::object& World::operator[](const std::string& document) {
    const auto found = documents.find(document);
    if (found == documents.end()) throw std::runtime_error("the practice world has no " + document);
    return *found->second;
}

json::object& World::Player(std::string_view clientId) {
    json::value* player = (*this)["players"].if_contains(clientId);
    if (!player) throw GameError(404, 404001, "No such player");
    return player->as_object();
}

json::object& World::AddPlayer(const std::string& clientId, const json::object& player) {
    json::object& added = (*this)["players"].emplace(clientId, player).first->value().as_object();
    AddMissing(added, MakeNewcomer((*this)["newcomer"], clientId));
    return added;
}

void World::Change(const std::string& document, const json::object& changes) {
    Overlay((*this)[document], changes);
}

std::string World::ReplaceMarks(const std::string& text) const {
    return FillInMarks(text, host);
}

void World::Keep(const std::string& document) {
    if (!stateFolder.empty()) Write(document, (*this)[document]);
}

void World::Write(const std::string& name, const json::object& content) const {
    const fs::path file = stateFolder / (name + ".json");
    const fs::path fresh = stateFolder / (name + ".new");
    std::error_code error;
    fs::create_directories(stateFolder, error);
    std::ofstream stream(fresh);
    stream << Replace(json::serialize(content), host, "{host}"); // the address may differ after a restart
    stream.close();
    if (stream) fs::rename(fresh, file, error);
    if (stream && !error) return;
    // The old file stays, and the server keeps running.
    fmt::print(stderr, "Can't write {}\n", file.string());
    fs::remove(fresh, error);
}

void World::Reset() {
    for (const auto& [name, document] : documents) {
        if (!stateFolder.empty()) fs::remove(stateFolder / (name + ".json"));
    }
    Read();
}
