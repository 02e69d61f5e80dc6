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

/// Leads through one battle, from the player's stage to its result. It makes the parts that do the work, and
/// steps them in their order:
///
///     processor → CardBattleInit        the field is built from the first state
///               → SyncActionPlayer      hands and energy change
///               → PhaseMachine          what comes next
///               → CardCastingController, BattleCommandEventReceiver    the turns are acted out
///               → BattleEnding
class CardBattleController : public Component {
public:
    CardBattleController();
    ~CardBattleController() override;

    // For the layout's buttons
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
    /// Nobody sees the battle behind it.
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
    Ref<BaseUIView> quitQuestion; ///< whether he who watches has seen enough

    std::optional<BattleConfig> config;
    std::unique_ptr<BattleDataProcessor> battle;
    std::unique_ptr<CardCastingController> casting;
    std::optional<BattleContext> context;
    std::unique_ptr<CardBattleInit> field;
    std::unique_ptr<BattleCommandEventReceiver> receiver;
    std::unique_ptr<SyncActionPlayer> syncActions;
    std::unique_ptr<PlayerBattleInput> input;
    std::unique_ptr<BattleEnding> ending;
    std::unique_ptr<PhaseMachine> machine; ///< None until everybody stands.
    SilenceWatch silence;                  ///< Until then.
};
