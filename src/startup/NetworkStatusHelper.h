#pragma once

#include "app/kit/SingletonComponent.h"

struct BattleResponseSignal;

/// Tells the player if the network or the battle server can't be reached for a few seconds, and if the
/// account has connected from somewhere else.
class NetworkStatusHelper : public SingletonComponent<NetworkStatusHelper> {
protected:
    void InitManager() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void OnBattleResponse(const BattleResponseSignal& signal);
    /// The battle server has closed the connection because the account connected from somewhere else. The
    /// player can only sign in again or quit.
    void OnDuplicateConnection();
    void ChangeStatus(bool isLost);

    static constexpr float delayTime = 3;

    /// False if the server runs on this device, as in a practice game.
    bool needsNetwork = true;
    bool lastNetworkStatus = false; ///< Whether the warning is shown
    float delay = delayTime;
};
