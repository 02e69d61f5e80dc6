#pragma once

#include "app/kit/SingletonComponent.h"

struct BattleResponseSignal;

/// Tells the player when the device has been without a network for a while, and when somebody else has taken
/// his place in the game.
class NetworkStatusHelper : public SingletonComponent<NetworkStatusHelper> {
protected:
    void InitManager() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void OnBattleResponse(const BattleResponseSignal& signal);
    /// The battle server closed the line, since the account connected elsewhere. All that is left is to sign
    /// in again.
    void OnDuplicateConnection();
    void ChangeStatus(bool isLost);

    static constexpr float delayTime = 3;

    /// A practice game has its server on the device.
    bool needsNetwork = true;
    bool lastNetworkStatus = false; ///< Whether the loss is shown.
    float delay = delayTime;
};
