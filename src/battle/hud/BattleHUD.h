#pragma once

#include "battle/flow/PlayerPhase.h"
#include "engine/core/Component.h"

#include <string>

class ActivatingArtifactView;
class BattlePvPInfo;
class CanvasGroup;
class CardBattleReadyButton;
class CursorSource;
class IngameArtifactIcon;
class RustBattleState;
struct BattleConfig;
struct TooltipTarget;

/// Everything over the battlefield except the cards: the panels of both players, the artifact and the ready
/// button. It follows the battle's events and state, and reports the player's input through two callbacks.
class BattleHUD : public Component {
public:
    /// Call this once per battle, after its fighters have been created.
    void Init(const BattleConfig& config);
    /// Updates the artifacts of both teams.
    void SyncState(const RustBattleState& state);

    Callback<> onPlayerSubmitActionEvent; ///< the player has pressed the ready button
    Callback<const std::string&> onUseArtifactToTargetEvent;

    // Called by the layout
    void Submit() { onPlayerSubmitActionEvent(); }
    void AimArtifact();
    /// Handles a tap on the battlefield. The fighter there gets the artifact if the player is aiming it;
    /// otherwise its cards are shown.
    void OnFieldTapped();

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    friend Reflection;

    void UpdateInputs();
    void EndAiming();
    TooltipTarget FindTooltipTarget() const;
    void UpdateTooltip();

    Ref<CursorSource> field; ///< catches taps on fighters
    Ref<CanvasGroup> cards;  ///< dimmed while the player aims the artifact
    Ref<BattlePvPInfo> leftPvPInfo;
    Ref<BattlePvPInfo> rightPvPInfo;
    Ref<SceneObject> pveInfo; ///< replaces `rightPvPInfo` in PvE battles
    Ref<IngameArtifactIcon> myArtifactIcon;
    Ref<ActivatingArtifactView> activatingArtifactView;
    Ref<CardBattleReadyButton> readyButton;

    double tooltipStartTime = 0; ///< when the finger first touched something with a tooltip
    double lastAimTime = -1;     ///< when the artifact was last used or cancelled
    int myTeamId = -1;
    bool isWatching = false;
    bool canUseArtifact = false;
    PlayerPhase phase = PlayerPhase::None;
    bool isDismissing = false; ///< whether the player has to dismiss cards before picking any
    std::string tooltipId;     ///< the buff or artifact under the finger; empty if there's none
};
