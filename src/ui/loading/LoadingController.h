#pragma once

#include "engine/core/Component.h"
#include "models/creatures/PreloadMyTeamData.h"

#include <string>

class BaseLoadingView;

/// Brings all that a battle needs. It tells by these callbacks how that goes. It stands beside the
/// LoadingController in the scene.
class BaseBattleLoadingAsync : public Component {
public:
    virtual void Show(const PreloadMyTeamData& team) = 0;
    /// Loads again after an error.
    virtual void Retry() = 0;

    Callback<int, int> onUpdate; ///< so many steps of so many
    Callback<const std::string&> onError;
    Callback<> onComplete;
    bool needAskForRetry = false; ///< Whether the player decides after an error.
};

/// Shows the screen that goes with the player's stage while a battle loads, and leads into the battle, or
/// home when there is none.
class LoadingController : public Component {
public:
    void StartLoadBattleData(BaseBattleLoadingAsync& loader);
    void LoadHome();

    Ref<BaseLoadingView> loadingView;
    /// The player doesn't want the battle any more: the next error leads home.
    bool isRequestCancel = false;

protected:
    void OnFirstFrame() override;

private:
    void ShowLoadingView();
    void OnUpdate(int step, int max);
    void OnError(const std::string& message);
    void OnRetryAnswered(bool isRetry);
    void OnComplete();
    Routine SwitchToBattle();

    Ref<BaseBattleLoadingAsync> loading;
};
