/*
 * Maps a slice's name to one of two places, the protected storage for the login slice and a file
 * in the data folder for the others. Read, Write and Delete each ask IsSecret, so they agree on
 * the place and their callers needn't know it.
 */
#include "store/slices/StoredSlices.h"

#include "config/EnvironmentConfig.h"
#include "engine/platform/DataFolder.h"
#include "engine/platform/Files.h"
#include "engine/platform/Secrets.h"
#include "store/slices/LoginStateReducer.h"

namespace StoredSlices {

static bool IsSecret(const std::string& name) {
    return name == LoginStateReducer::Name();
}

std::string NameOf(std::string_view key) {
    // With a profile "dev", "-storeData.json" becomes "dev-storeData.json"; the hyphen stays as
    // the separator.
    return key.starts_with('-') ? EnvironmentConfig::Profile + std::string(key) : std::string(key);
}

std::optional<std::string> Read(const std::string& name) {
    if (!IsSecret(name)) return Files::Read(DataFolder::File(name));
    std::string secret = Secrets::Get(name);
    // Delete stores an empty text for a secret, so an empty one has to count as not saved.
    return secret.empty() ? std::nullopt : std::optional(std::move(secret));
}

void Write(const std::string& name, std::string text) {
    if (IsSecret(name)) {
        Secrets::Set(name, text);
    } else {
        Files::WriteAsync(DataFolder::File(name), std::move(text));
    }
}

void Delete(const std::string& name) {
    if (IsSecret(name)) {
        Secrets::Set(name, "");
    } else {
        Files::Delete(DataFolder::File(name));
    }
}

} // namespace StoredSlices
