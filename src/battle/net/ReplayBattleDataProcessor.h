#pragma once

#include "battle/net/BattleDataProcessor.h"

#include <optional>
#include <string>

/// Replays a finished battle. The recording is a single string that contains all of the battle's messages.
class ReplayBattleDataProcessor final : public BattleDataProcessor {
public:
    /// Without `messages`, plays the file "log.txt", a JSON list of bytes, but not in production. If there's
    /// no such file, plays a battle that comes with the client.
    explicit ReplayBattleDataProcessor(std::optional<std::string> messages = std::nullopt);

    bool HasEnded() override { return !HasMessage(); }

private:
    std::optional<StateReader> TakeMessage() override { return std::exchange(replayData, std::nullopt); }

    std::optional<StateReader> replayData; ///< Empty once it is being played
};
