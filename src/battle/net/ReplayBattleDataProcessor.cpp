/*
 * Chooses the recording to replay and hands it to the reader: the messages passed in come first,
 * then the developer's log, then the bundled battle.
 */
#include "battle/net/ReplayBattleDataProcessor.h"

#include "config/EnvironmentConfig.h"
#include "engine/core/Resources.h"
#include "engine/data/JsonRecord.h"
#include "engine/platform/Files.h"

#include <stdexcept>

/// Reads a battle that a developer has saved.
static std::optional<std::string> ReadLog() {
    const auto text = EnvironmentConfig::Profile == "production" ? std::nullopt : Files::Read("log.txt");
    if (!text) return std::nullopt;
    std::string bytes;
    const Json log = Json::Parse(*text);
    for (const Json& byte : log.Items()) {
        // Checked before the cast, since a char can't hold more: 256 would silently become 0 and
        // corrupt the recording.
        if (!byte.IsInteger() || byte.Integer() < 0 || byte.Integer() > 255)
            throw std::invalid_argument("log.txt contains a value that isn't a byte");
        bytes += static_cast<char>(byte.Integer());
    }
    return bytes;
}

ReplayBattleDataProcessor::ReplayBattleDataProcessor(std::optional<std::string> messages) {
    if (!messages) messages = ReadLog();
    if (!messages) messages = Resources::Read("battles/test_rust");
    // If no source has delivered anything, the reader gets an empty string.
    replayData.emplace(std::move(messages).value_or(""));
}
