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

/// All that lies over the battlefield besides the cards: the two players, the artifact, the ready button. It
/// shows events and state, and what the player wants goes out through two callbacks.
class BattleHUD : public Component {
public:
    /// Once for a battle, when its fighters stand.
    void Init(const BattleConfig& config);
    /// Shows which artifacts are left.
    void SyncState(const RustBattleState& state);

    Callback<> onPlayerSubmitActionEvent; ///< He is ready.
    Callback<const std::string&> onUseArtifactToTargetEvent;

    // For the layout
    void Submit() { onPlayerSubmitActionEvent(); }
    void AimArtifact();
    /// A point of the battlefield: the fighter there gets the artifact, or shows its cards.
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

    Ref<CursorSource> field; ///< takes the taps that are meant for fighters
    Ref<CanvasGroup> cards;  ///< dimmed while the player aims
    Ref<BattlePvPInfo> leftPvPInfo;
    Ref<BattlePvPInfo> rightPvPInfo;
    Ref<SceneObject> pveInfo; ///< in its place
    Ref<IngameArtifactIcon> myArtifactIcon;
    Ref<ActivatingArtifactView> activatingArtifactView;
    Ref<CardBattleReadyButton> readyButton;

    double tooltipStartTime = 0; ///< when the finger came to rest on something that is explained
    double lastAimTime = -1;     ///< when the artifact was aimed
    int myTeamId = -1;
    bool isWatching = false;
    bool canUseArtifact = false;
    PlayerPhase phase = PlayerPhase::None;
    bool isDismissing = false; ///< The player first has to throw cards away.
    std::string tooltipId;     ///< what the finger rests on
};
