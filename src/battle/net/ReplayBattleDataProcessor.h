#pragma once

#include "battle/net/BattleDataProcessor.h"

#include <optional>
#include <string>

/// A finished battle, replayed from its recorded messages in one piece.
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
