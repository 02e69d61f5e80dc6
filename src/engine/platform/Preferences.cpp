/*
 * Holds the preferences as one JSON object in memory, which the getters and setters reach through
 * GetStore. The first access loads the file, and a later one loads another file if the data folder
 * has changed meanwhile. Setters only mark the store as changed; Save then turns the whole object
 * into text and leaves the writing to another thread.
 */
#include "engine/platform/Preferences.h"

#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/platform/DataFolder.h"
#include "engine/platform/Files.h"

#include <cstdio>
#include <utility>

namespace Preferences {

namespace {

struct Store {
    std::string path;
    Json values;
    bool isChanged = false;
};

Json Load(const std::string& path) {
    const std::optional<std::string> text = Files::Read(path);
    // A missing file is normal, as on the first run; one that exists but can't be read is set
    // aside below.
    if (!text && !Files::Exists(path)) return Json::Object();
    std::string error = "no access";
    if (text) {
        error = "not a JSON object"; // Parse replaces this if the text isn't JSON at all
        Json values = Json::Parse(*text, &error);
        if (values.IsObject()) return values;
    }

    // The renamed file replaces an older one of this name, so only the latest is kept.
    const std::string kept = path + ".broken";
    std::rename(path.c_str(), kept.c_str());
    Log::Warning("Can't read the preferences ({}), so they are reset; the old file is kept as {}", error,
                 kept);
    return Json::Object();
}

/// The preferences in the current data folder.
Store& GetStore() {
    static Store store;
    const std::string path = DataFolder::File("preferences.json");
    // Call Save before the data folder changes, since this replaces the old values, saved or not.
    if (path != store.path) store = {.path = path, .values = Load(path)};
    return store;
}

void Set(std::string_view key, Json value) {
    Store& store = GetStore();
    // An equal value doesn't mark the store, so Save has nothing to write.
    if (store.values[key] == value) return;
    // A value that JSON can't store, such as infinity or invalid UTF-8, would make the whole file unreadable.
    if (Json::Parse(value.ToText()) != value) return Delete(key);
    store.values.Set(key, std::move(value));
    store.isChanged = true;
}

} // namespace

std::string GetText(std::string_view key, std::string_view fallback) {
    const Json& value = GetStore().values[key];
    return value.IsText() ? value.Text() : std::string(fallback);
}

int GetInt(std::string_view key, int fallback) {
    const std::int64_t value = GetStore().values[key].Integer(fallback);
    // For example, 3000000000 doesn't fit into an int, so the fallback is returned instead of a
    // wrapped number.
    return std::in_range<int>(value) ? static_cast<int>(value) : fallback;
}

float GetFloat(std::string_view key, float fallback) {
    return static_cast<float>(GetStore().values[key].Number(fallback));
}

void SetText(std::string_view key, std::string_view value) {
    Set(key, value);
}

void SetInt(std::string_view key, int value) {
    Set(key, value);
}

void SetFloat(std::string_view key, float value) {
    Set(key, value);
}

bool Has(std::string_view key) {
    return !GetStore().values[key].IsAbsent();
}

void Delete(std::string_view key) {
    Store& store = GetStore();
    if (store.values.Remove(key)) store.isChanged = true;
}

void DeleteAll() {
    Store& store = GetStore();
    store.values = Json::Object();
    store.isChanged = true;
}

void Save() {
    Store& store = GetStore();
    if (!store.isChanged) return;
    store.isChanged = false;
    Files::WriteAsync(store.path, store.values.ToText());
}

} // namespace Preferences
