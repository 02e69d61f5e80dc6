#pragma once

#include "battle/net/BattleMessages.h"
#include "engine/core/Component.h"
#include "models/battle/BattleGameInfo.h"

#include <functional>
#include <optional>
#include <string>

class CardBattleStage;
class StoreAction;

/// The short way into a battle, until matchmaking leads there. The first of the player's teams fights.
class BattleEntrance : public Component {
public:
    // For the layout's buttons. A battle that still goes on comes before a new one.
    void FightChimeras() { StartRoutine(Lead(Play("pve"))); }
    void FightPlayer() { StartRoutine(Lead(Play("pvp"))); }
    /// The battle of somebody else.
    void Watch() { StartRoutine(Lead(WatchFriend())); }
    /// The latest battle, or without any the one that comes with the client.
    void Replay() { StartRoutine(Lead(ReplayLatest())); }

private:
    /// Blocks the screen meanwhile, and tells the player what went wrong.
    Routine Lead(Routine way);

    Routine Play(std::string mode);
    Routine WatchFriend();
    Routine ReplayLatest();

    /// Ends when the answer has been reduced.
    Routine Ask(std::shared_ptr<StoreAction> action);
    /// Goes to the server that an answer has named.
    Routine Connect(std::string server, std::string namedBy);
    /// Ends when the battle's header is there, and its first state waits in the connector.
    Routine Join(BattleRequestMessage request);
    void Enter(const std::shared_ptr<CardBattleStage>& stage);

    std::optional<BattleGameInfo> header;
};
