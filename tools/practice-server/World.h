#pragma once

#include <boost/json/fwd.hpp>

#include <filesystem>
#include <map>
#include <memory>
#include <string>

namespace json = boost::json;

/// The practice world: one document for each JSON file of the data folder, named like it. Players' changes
/// are made in the documents, and kept in the state folder when there is one.
///
/// players.json only says in what a player differs from newcomer.json, where "{id}" is the player's own.
///
/// In the files "{host}" stands for the server's own address and "{day+3}" for the time three days after the
/// world began. They may change while the world is kept: what players haven't changed follows them.
class World {
public:
    World(std::filesystem::path dataFolder, std::filesystem::path stateFolder, std::string host);
    ~World();

    json::object& operator[](const std::string& document);

    /// The player named by a client id; refuses when there is none.
    json::object& Player(std::string_view clientId);
    /// Somebody new, who differs from newcomer.json in this.
    json::object& AddPlayer(const std::string& clientId, const json::object& player);

    /// Lays changes over a document: a null takes a member away, an object is laid over the old one.
    void Change(const std::string& document, const json::object& changes);

    /// A text of the data folder with what it can't know filled in.
    std::string ReplaceMarks(const std::string& text) const;

    void Keep(const std::string& document);
    bool IsKept() const { return !stateFolder.empty(); }
    void Reset(); // to what the data folder says

    const std::filesystem::path dataFolder;

private:
    void Read();
    void ReadState();
    void AddMissingPlayerFields();
    void Write(const std::string& name, const json::object& content) const;

    std::filesystem::path stateFolder;
    std::string host;
    std::map<std::string, std::unique_ptr<json::object>> documents;
};
