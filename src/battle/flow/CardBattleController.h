#pragma once

#include "battle/flow/BattleContext.h"
#include "battle/flow/SilenceWatch.h"
#include "engine/core/Component.h"

#include <optional>

class BaseUIView;
class BattleCommandEventReceiver;
class BattleDataProcessor;
class BattleEnding;
class BattleSpawnPoints;
class CardBattleInit;
class ParallaxGroup;
class PhaseMachine;
class PlayerBattleInput;
class SyncActionPlayer;

/// Runs one battle, from the player's CardBattleStage to the result. Creates the parts that do the work, and
/// updates them in this order:
///
///     processor → CardBattleInit        builds the battlefield from the first state
///               → SyncActionPlayer      shows changes of hands and energy
///               → PhaseMachine          decides what comes next
///               → CardCastingController, BattleCommandEventReceiver    play the turns
///               → BattleEnding          shows the result
class CardBattleController : public Component {
public:
    CardBattleController();
    ~CardBattleController() override;

    // Called by the layout's buttons
    void OpenMenu();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    friend Reflection;

    std::unique_ptr<BattleDataProcessor> CreateProcessor() const;
    Routine Begin();
    Routine EnterNextScene();
    void DispatchPvEProcess() const;
    /// Reveals the battle behind it.
    static void RemoveLoadingView();
    void OnGameOver();
    void OnAbort();
    void OnQuitWatching(bool isSure);

    Ref<BattleHUD> hud;
    Ref<CardLayerController> cards;
    Ref<BattleSpawnPoints> spawnPoints;
    Ref<ParallaxGroup> parallaxGroup;
    Ref<SceneObject> popups;
    Ref<SceneObject> battleStartPopup;
    Ref<SceneObject> optionButton;
    Ref<BaseUIView> quitQuestion; ///< Asks a watcher whether to leave

    std::optional<BattleConfig> config;
    std::unique_ptr<BattleDataProcessor> battle;
    std::unique_ptr<CardCastingController> casting;
    std::optional<BattleContext> context;
    std::unique_ptr<CardBattleInit> field;
    std::unique_ptr<BattleCommandEventReceiver> receiver;
    std::unique_ptr<SyncActionPlayer> syncActions;
    std::unique_ptr<PlayerBattleInput> input;
    std::unique_ptr<BattleEnding> ending;
    std::unique_ptr<PhaseMachine> machine; ///< Null until the battlefield is built
    SilenceWatch silence;                  ///< Used until `machine` exists
};
