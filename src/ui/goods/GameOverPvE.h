#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"
#include "models/battle/BattleResultType.h"

#include <string>

/// The banner at the end of every battle. The battle creates it, sets `onConfirmed`, and calls Show.
class GameOverPvE : public Component {
public:
    void Show(BattleResultType result);

    /// The player wants to continue.
    Callback<> onConfirmed;
    /// Identifies the battle for the battle service. Empty if the battle can't be shared.
    std::string uuid;

    // Called by the layout's buttons
    void OnConfirm() { onConfirmed(); }
    void OnShare();

private:
    friend Reflection;

    /// `onFetched` gets whether the battle was found, and its id.
    Task<> FetchBattleId(Callback<bool, std::string> onFetched);
    Task<std::string> AskForBattleId();

    Ref<SceneObject> loseBg;
    Ref<SceneObject> winBg;
    Ref<SceneObject> drawBg;
    Ref<SceneObject> shareButton;
    std::string battleId;
};
