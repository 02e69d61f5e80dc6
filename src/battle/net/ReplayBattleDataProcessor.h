#pragma once

#include "battle/net/BattleDataProcessor.h"

#include <optional>
#include <string>

/// A battle that is over, played again from its messages. They are those of the live battle in one piece.
class ReplayBattleDataProcessor final : public BattleDataProcessor {
public:
    /// Without messages it plays those in the file "log.txt", a JSON list of bytes, unless players use this
    /// client; and without that file a battle that comes with the client.
    explicit ReplayBattleDataProcessor(std::optional<std::string> messages = std::nullopt);

    bool HasEnded() override { return !HasMessage(); }

private:
    std::optional<StateReader> TakeMessage() override { return std::exchange(replayData, std::nullopt); }

    std::optional<StateReader> replayData; ///< None once it is being played.
};
