#include "engine/platform/Secrets.h"

#include "engine/platform/DataFolder.h"
#include "engine/platform/FileNames.h"
#include "engine/platform/Files.h"

namespace Secrets {

namespace {

std::string FileOf(std::string_view key) {
    return FileNames::PathFor(DataFolder::File("secrets"), key);
}

} // namespace

std::string Get(std::string_view key) {
    return Files::Read(FileOf(key)).value_or("");
}

void Set(std::string_view key, std::string_view secret) {
    const bool isStored = !secret.empty() && Files::Write(FileOf(key), secret);
    // The old secret may be another player's, so it mustn't stay.
    if (!isStored) Files::Delete(FileOf(key));
}

} // namespace Secrets
