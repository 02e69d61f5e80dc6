#pragma once

#include "battle/flow/BattleEventInfo.h"
#include "battle/flow/PlayerPhase.h"
#include "battle/hud/cards/CardMotion.h"
#include "battle/net/TurnResult.h"
#include "engine/core/OrderedMap.h"

#include <memory>
#include <string>
#include <vector>

struct FighterInfo;
struct RustCursedState;

/// An event of the BattleEventBus and the type of its payload; BattleEvent<> has none.
template <class... Payload>
struct BattleEvent {
    int id; ///< Unique among all events
};

/// The events of the BattleEventBus, with their payloads. Strings are fighter ids unless commented otherwise.
namespace BattleEventId {

inline constexpr BattleEvent<> None{0};

// Cards in the hand
inline constexpr BattleEvent<CardMotion> FocusingCard{1};
inline constexpr BattleEvent<> PlayerSubmitAction{2};
inline constexpr BattleEvent<std::string> OnTryPickCard{3}; ///< The card's unique id
inline constexpr BattleEvent<PickCardResponse> OnTryPickCardResponse{4};
inline constexpr BattleEvent<> OnPickCardResponse{5};
inline constexpr BattleEvent<> OnDropCard{6};
inline constexpr BattleEvent<> OnDisableCard{7};
/// The fighter whose picked cards return to the hand
inline constexpr BattleEvent<std::string> OnUndoPickCardsRequest{8};
inline constexpr BattleEvent<> OnUndoPickCardResponse{9};
inline constexpr BattleEvent<> OnNumberUsingCardChanged{10};
inline constexpr BattleEvent<> OnStartedBattle{11};
inline constexpr BattleEvent<std::string> OnInputingGainFocusCard{12}; ///< The card's owner
inline constexpr BattleEvent<std::string> OnInputingLostFocusCard{13}; ///< The card's owner

// Turns being played
inline constexpr BattleEvent<std::string> OnHighlightVexo{14};
inline constexpr BattleEvent<std::string> OffHighlightVexo{15}; ///< Or "all"
inline constexpr BattleEvent<> OnCriticalStrike{16};
inline constexpr BattleEvent<PlayerPhase> OnPlayerPhaseChanged{17};
inline constexpr BattleEvent<> OnAttackTarget{18};
inline constexpr BattleEvent<std::shared_ptr<ITurnCommand>> OnTurnCommandBegin{19};
inline constexpr BattleEvent<std::string> OnTurnCommandEnd{20}; ///< The fighter that acted
/// The winning team, 2 for a draw, or -1 if the result is unknown
inline constexpr BattleEvent<int> OnHasBattleResult{21};
inline constexpr BattleEvent<AnimationTriggerInfo> OnAnimationTrigger{22};
inline constexpr BattleEvent<FighterHpInfo> OnSetVexoHP{23};
inline constexpr BattleEvent<FighterArmorInfo> OnSetCharacterArmor{24};
inline constexpr BattleEvent<FighterTemporaryDamageInfo> OnSetCharacterTemporaryDamage{25};
inline constexpr BattleEvent<FighterBuffInfo> OnSetCharacterBuff{26};
inline constexpr BattleEvent<TurnResult::StatsDecorateTrigger> OnApplyCharacterBuffDecorate{27};
inline constexpr BattleEvent<SyncActionInfo> OnApplyLateSyncPlayerState{28};
inline constexpr BattleEvent<> OnForceFightersState{29};
inline constexpr BattleEvent<StickerInfo> OnPopSticker{30};
inline constexpr BattleEvent<> OnShowingGameOver{31};
inline constexpr BattleEvent<> OnSimulatorNextPvEPhase{32};

// Teams and rounds
inline constexpr BattleEvent<TeamValueInfo> OnUpdateEnergy{33};
inline constexpr BattleEvent<TeamValueInfo> OnUpdateSecretCardCount{34};
inline constexpr BattleEvent<TeamValueInfo> OnUpdateActiveCardCount{35};
inline constexpr BattleEvent<TeamValueInfo> OnUpdateDiscardCardCount{36};
inline constexpr BattleEvent<> OnPvENewRound{37};
inline constexpr BattleEvent<> OnPlayerInputError{38};
inline constexpr BattleEvent<std::string> OnMarkChainCard{39}; ///< The card's unique id
inline constexpr BattleEvent<> OnClearChainCardAll{40};
inline constexpr BattleEvent<> OnBeginSelectTartgetFighter{41};
inline constexpr BattleEvent<> OnEndSelectTartgetFighter{42};
inline constexpr BattleEvent<> OnDraggingTartgetFighter{43};
inline constexpr BattleEvent<> OnSubmitActionItemTarget{44};
inline constexpr BattleEvent<> OnStartSelectPosition{45};
inline constexpr BattleEvent<> OnTempSetVexoPosition{46};

// The battle as a whole
inline constexpr BattleEvent<> OnAbortBattle{47};
inline constexpr BattleEvent<> OnSurrenderBattle{48}; ///< The player wants to give up
inline constexpr BattleEvent<std::vector<FighterInfo>> OnUpdateSpeedOrder{49};
inline constexpr BattleEvent<TurnList> OnStartCastingCards{50};
inline constexpr BattleEvent<TurnList> OnEndCastingCards{51};
inline constexpr BattleEvent<PvEProcessInfo> SetPvEProcess{52};
inline constexpr BattleEvent<int> OnBeginDissmissCards{53}; ///< By how many cards the hand exceeds its limit
/// The unique ids of the discarded cards
inline constexpr BattleEvent<std::vector<std::string>> OnSubmitDissmissCards{54};
inline constexpr BattleEvent<int> OnUpdateRoundIndex{55}; ///< Rounds finished so far
inline constexpr BattleEvent<int> OnPlayerReady{56};      ///< The player's team
inline constexpr BattleEvent<> OnBeginOverdueGameRush{57};
inline constexpr BattleEvent<DamageList> OnTriggerOverdueGameRush{58};
inline constexpr BattleEvent<OrderedMap<std::string, RustCursedState>> OnUpdateAllCursed{59}; ///< By fighter
inline constexpr BattleEvent<RustCursedState> OnUpdateCursed{60};

} // namespace BattleEventId
