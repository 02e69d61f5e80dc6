#pragma once

#include "engine/core/Component.h"
#include "models/creatures/PreloadMyTeamData.h"

#include <string>

class BaseLoadingView;

/// Loads everything that a battle needs and reports its progress through callbacks. It is on the same object
/// as the LoadingController.
class BaseBattleLoadingAsync : public Component {
public:
    virtual void Show(const PreloadMyTeamData& team) = 0;
    /// Loads again after an error.
    virtual void Retry() = 0;

    Callback<int, int> onUpdate; ///< the number of finished steps, and of all steps
    Callback<const std::string&> onError;
    Callback<> onComplete;
    bool needAskForRetry = false; ///< whether the player is asked before a retry
};

/// Shows a loading screen while a battle loads, and then opens the battle, or home if there is no battle. The
/// current GameStage determines which loading screen it is.
class LoadingController : public Component {
public:
    void StartLoadBattleData(BaseBattleLoadingAsync& loader);
    void LoadHome();

    Ref<BaseLoadingView> loadingView;
    /// The player has cancelled the battle: the next error leads home.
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
