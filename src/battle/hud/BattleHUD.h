#pragma once

#include "engine/core/Component.h"

#include <string>

class IBattleDataProcessor;
class RustBattleState;
struct BattleConfig;

/// All that lies over the battlefield: hands, energy, the two players, the artifact. It shows events and
/// state, and what the player wants goes out through two callbacks, or over the BattleEventBus.
class BattleHUD : public Component {
public:
    /// Once for a battle, when its fighters stand.
    void Init(const BattleConfig& config, const IBattleDataProcessor& battle);
    /// Shows which artifacts are left.
    void SyncState(const RustBattleState& state);

    Callback<> onPlayerSubmitActionEvent; ///< He is ready.
    Callback<const std::string&> onUseArtifactToTargetEvent;
};
