#pragma once

/// What the pieces of a battle tell one another over the BattleEventBus. Behind each stands what comes with
/// it; the records lie in BattleEventInfo.h.
enum class BattleEventId {
    None,

    // Cards in the hand
    FocusingCard, ///< CardMotion
    PlayerSubmitAction,
    OnTryPickCard,         ///< std::string: the card's unique id
    OnTryPickCardResponse, ///< PickCardResponse
    OnPickCardResponse,
    OnDropCard,
    OnDisableCard,
    OnUndoPickCardsRequest, ///< std::string: the fighter whose cards return to the hand
    OnUndoPickCardResponse,
    OnNumberUsingCardChanged,
    OnStartedBattle,
    OnInputingGainFocusCard, ///< std::string: the fighter that owns the card
    OnInputingLostFocusCard, ///< std::string

    // Turns being played
    OnHighlightVexo,  ///< std::string: the fighter
    OffHighlightVexo, ///< std::string: the fighter, or "all"
    OnCriticalStrike,
    OnPlayerPhaseChanged, ///< PlayerPhase
    OnAttackTarget,
    OnTurnCommandBegin,            ///< std::shared_ptr<ITurnCommand>
    OnTurnCommandEnd,              ///< std::string: the fighter that acted
    OnHasBattleResult,             ///< int: the team that won
    OnAnimationTrigger,            ///< AnimationTriggerInfo
    OnSetVexoHP,                   ///< FighterHpInfo
    OnSetCharacterArmor,           ///< FighterArmorInfo
    OnSetCharacterTemporaryDamage, ///< FighterTemporaryDamageInfo
    OnSetCharacterBuff,            ///< FighterBuffInfo
    OnApplyCharacterBuffDecorate,  ///< TurnResult::StatsDecorateTrigger
    OnApplyLateSyncPlayerState,    ///< SyncActionInfo
    OnForceFightersState,
    OnPopSticker, ///< StickerInfo
    OnShowingGameOver,
    OnSimulatorNextPvEPhase,

    // Teams and rounds
    OnUpdateEnergy,           ///< TeamValueInfo
    OnUpdateSecretCardCount,  ///< TeamValueInfo
    OnUpdateActiveCardCount,  ///< TeamValueInfo
    OnUpdateDiscardCardCount, ///< TeamValueInfo
    OnPvENewRound,
    OnPlayerInputError,
    OnMarkChainCard, ///< std::string
    OnClearChainCardAll,
    OnBeginSelectTartgetFighter,
    OnEndSelectTartgetFighter,
    OnDraggingTartgetFighter,
    OnSubmitActionItemTarget,
    OnStartSelectPosition,
    OnTempSetVexoPosition,

    // The battle as a whole
    OnAbortBattle,         ///< The player is out of it.
    OnSurrenderBattle,     ///< The player wants to be.
    OnUpdateSpeedOrder,    ///< std::vector<FighterInfo>
    OnStartCastingCards,   ///< TurnList
    OnEndCastingCards,     ///< TurnList
    SetPvEProcess,         ///< PvEProcessInfo
    OnBeginDissmissCards,  ///< int: how many cards are too many
    OnSubmitDissmissCards, ///< std::vector<std::string>: the unique ids of those that go
    OnUpdateRoundIndex,    ///< int: rounds finished so far
    OnPlayerReady,         ///< int: the team
    OnBeginOverdueGameRush,
    OnTriggerOverdueGameRush, ///< DamageList
    OnUpdateAllCursed,        ///< OrderedMap<std::string, RustCursedState>: by fighter
    OnUpdateCursed            ///< RustCursedState
};
