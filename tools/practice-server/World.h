#pragma once

#include <boost/json/fwd.hpp>

#include <filesystem>
#include <map>
#include <memory>
#include <string>

namespace json = boost::json;

/// The practice world: one document for each JSON file of the data folder, with the file's name. Players'
/// changes are made in the documents, and saved in the state folder if there is one.
///
/// players.json only lists how players differ from newcomer.json, in which "{id}" stands for the player's
/// client id.
///
/// In the files, "{host}" stands for the server's address and "{day+3}" for the time three days after the
/// world began. The files may change between runs of the server: a saved world follows them wherever players
/// haven't changed it.
class World {
public:
    World(std::filesystem::path dataFolder, std::filesystem::path stateFolder, std::string host);
    ~World();

    json::object& operator[](const std::string& document);

    /// Returns the player with this client id. Throws if there is none.
    json::object& Player(std::string_view clientId);
    /// Adds a player. `player` lists the differences from newcomer.json.
    json::object& AddPlayer(const std::string& clientId, const json::object& player);

    /// Merges changes into a document: null removes a member, objects are merged, and all other values
    /// replace the old ones.
    void Change(const std::string& document, const json::object& changes);

    /// Replaces placeholders such as "{host}" in a text from the data folder.
    std::string ReplaceMarks(const std::string& text) const;

    /// Saves a document, if there is a state folder.
    void Keep(const std::string& document);
    bool IsKept() const { return !stateFolder.empty(); }
    void Reset(); // to the contents of the data folder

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
