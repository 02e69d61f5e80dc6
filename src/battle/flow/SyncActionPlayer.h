#pragma once

#include "battle/flow/BattleContext.h"

/// Shows the changes of hands, energy and armor, in the order in which they came.
class SyncActionPlayer : public Object {
public:
    explicit SyncActionPlayer(BattleContext& context);

    /// Once a frame: as many as can be seen at the same time.
    void Step();

private:
    void Play(const SyncActionInfo& action);
    void ShowPicks(const std::string& fighterId) const;

    BattleContext& context;
};
