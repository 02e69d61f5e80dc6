#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"
#include "models/battle/BattleResultType.h"

#include <string>

/// The banner at the end of every battle. The battle makes it from its layout, says what follows, and shows
/// it.
class GameOverPvE : public Component {
public:
    void Show(BattleResultType result);

    /// The player has seen enough.
    Callback<> onConfirmed;
    /// By which the battle service knows the battle; nothing for one that can't be shared.
    std::string uuid;

    // For the layout's buttons.
    void OnConfirm() { onConfirmed(); }
    void OnShare();

private:
    friend Reflection;

    /// Tells whether it was found, and the battle's number.
    Task<> FetchBattleId(Callback<bool, std::string> onFetched);
    Task<std::string> AskForBattleId();

    Ref<SceneObject> loseBg;
    Ref<SceneObject> winBg;
    Ref<SceneObject> drawBg;
    Ref<SceneObject> shareButton;
    std::string battleId;
};
