#include "battle/net/LiveBattleDataProcessor.h"

#include "app/Main.h"
#include "app/TimeScheduler.h"
#include "app/kit/Locator.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/JsonUtil.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/net/BattleConnectorV2.h"
#include "battle/net/BattleRequestFactory.h"
#include "battle/net/CardBattleStage.h"
#include "battle/net/state/BattleState.h"
#include "content/cards/CardRegistry.h"
#include "engine/core/Clock.h"
#include "engine/core/Later.h"
#include "engine/data/NumberText.h"
#include "localization/LocText.h"
#include "models/LocalPlayerProfile.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"

#include <algorithm>

using News = BattleServerMessageType;

namespace {

/// The server expects ids as numbers. Invalid ones become 0.
int ToNumber(const std::string& text) {
    return NumberText::Parse<int>(text).value_or(0);
}
std::vector<int> ToNumbers(const std::vector<std::string>& texts) {
    std::vector<int> numbers;
    std::ranges::transform(texts, std::back_inserter(numbers), &ToNumber);
    return numbers;
}

std::int64_t Send(const BattleRequestMessage& message) {
    return BattleConnectorV2::Instance()->SendRequest(message);
}

} // namespace

LiveBattleDataProcessor::LiveBattleDataProcessor() {
    const auto profile = LocalPlayerProfile::Instance();
    profile->jLastBattleReward = {};
    const auto stage = profile->GetCardBattleStage<CardBattleStage>();
    if (stage && stage->battleGameInfo) roundStart = stage->battleGameInfo->roundStarting;
    BattleEventBus::AddListener(BattleEventId::OnSurrenderBattle, this, &LiveBattleDataProcessor::Surrender);
}

// Frames

void LiveBattleDataProcessor::OnMessage(BattleBinaryMessage message) {
    if (message.messageIndex < 0 || message.messageCount <= 0) return;
    const bool isNext = nextMessageIndex == message.messageIndex;
    // An empty nextMessageIndex is less than any index.
    const bool isLater = nextMessageIndex < message.messageIndex;
    if (isNext || (isLater && message.BeginsWithFullState())) {
        nextMessageIndex = message.NextIndex();
        pendingMessages.Add(std::move(message));
        return;
    }
    if (!nextMessageIndex) return; // still waiting for the first full state
    Main::LogWarning("ProcessMessageBinary [{0}] while still [{1}]", message.messageIndex,
                     *nextMessageIndex - 1);
    if (isLater) OnMessageDropped(); // a frame before this one was lost
}

void LiveBattleDataProcessor::RestartSequence() {
    nextMessageIndex.reset();
    repairedRound.reset(); // each scene counts its rounds from 0
}

void LiveBattleDataProcessor::RequestCurrentRound() {
    nextMessageIndex.reset();
    Send(BattleRequestFactory::GetCurrentRoundLog());
}

void LiveBattleDataProcessor::OnReconnected() {
    // The server sends an unfinished round again from its start.
    if (!IsFullStateNext()) progress.record.Clear();
    hasReconnected = true;
    DropInputs();
    RequestCurrentRound();
}

void LiveBattleDataProcessor::OnMessageDropped() {
    const bool wasAlreadyRequested = repairedRound == LastRoundIndex();
    repairedRound = LastRoundIndex();
    if (!wasAlreadyRequested) {
        RequestCurrentRound();
    } else if (!state) {
        ShowDisconnected();
    } // otherwise, the next round brings a full state
}

void LiveBattleDataProcessor::ShowDisconnected() {
    if (link.HasLeft()) return;
    link.Leave(); // another connection would only get the same answer
    UIManager::Instance()->ShowMessagePopup("", LocText::Get("locid.battle.disconnected", "Disconnected"),
                                            {&link, &ProcessorLink::Abort});
}

bool LiveBattleDataProcessor::Step(Operations kind) {
    const bool isApplied = BattleDataProcessor::Step(kind);
    if (isApplied && kind == Operations::FullStates) OnFullState();
    return isApplied;
}

void LiveBattleDataProcessor::OnFullState() {
    // The full state still has the number of the previous round.
    const bool isOfOtherRound = roundStart && roundStart->roundIndex != state->RoundIndex + 1;
    // Normally, every round is announced, so the announcement is kept even if it's early or late. But while
    // the connection was lost, another round may have started unannounced.
    if (hasReconnected && isOfOtherRound) roundStart.reset();
    hasReconnected = false;
    const bool hasDropped = DropInputs(); // the inputs were for a round that is over
    if (!hasDropped) return;
    Main::TrackingLog("Exception.InputRequest.skipped");
    Main::LogWarning("InputRequest skipped");
}

bool LiveBattleDataProcessor::IsCaughtUp() {
    return !HasMessage() && !progress.record.IsRecordingTurn();
}

bool LiveBattleDataProcessor::IsPlayerReady(int team) const {
    if (!state || !state->Round) return true;
    return team == 0 ? state->Round->FirstPlayerReady : state->Round->SecondPlayerReady;
}

int LiveBattleDataProcessor::GetActiveCardCount(int team) const {
    if (roundStart) return team == 0 ? roundStart->firstTeamCards : roundStart->secondTeamCards;
    return progress.cards.GetHandCountWithPicks(team) + progress.cards.GetPlayedCount(team);
}

int LiveBattleDataProcessor::GetRemainingHandCount(int team) const {
    return prevRoundCardCounts[team == 0 ? 0 : 1] - progress.cards.GetPlayedCount(team);
}

// Texts

void LiveBattleDataProcessor::OnResponse(const BattleJsonResponse& response) {
    const Json& data = response.jData;
    if (response.Is(News::round_started)) {
        prevRoundCardCounts = {GetActiveCardCount(0), GetActiveCardCount(1)};
        roundStart = {.roundIndex = JsonUtil::GetInt(data, "round_index"),
                      .firstTeamCards = JsonUtil::GetInt(data, "first_team_cards"),
                      .secondTeamCards = JsonUtil::GetInt(data, "second_team_cards")};
        hasReconnected = false;
    } else if (const auto reward = response.GetReward()) {
        LocalPlayerProfile::Instance()->jLastBattleReward = *reward;
    } else if (response.Is(News::in_game_captcha)) {
        SignalHub::Emit(BattleCaptchaSignal{JsonUtil::GetString(data, "server_token")});
    } else if (response.Is(BattleRequestType::get_current_round_log) && !response.succeeded) {
        ShowDisconnected();
    }
    // An input that was sent twice is also answered twice. The second answer isn't for the next input.
    const bool isAnswer = sendingInput && response.Is(sendingInput->messageType);
    if (isAnswer && response.requestId >= sendingInputId) OnInputAnswered(response);
}

// Inputs

void LiveBattleDataProcessor::Submit(BattleRequestMessage input) {
    if (!singlePendingInput) singlePendingInput = std::move(input);
}
void LiveBattleDataProcessor::SubmitCard(const std::string& uniqueId) {
    const int packedId = ToNumber(Locator<CardRegistry>::Instance()->GetEncodedCardId(uniqueId));
    Submit(BattleRequestFactory::CardInput(LastRoundIndex(), packedId, ToNumber(uniqueId)));
}
void LiveBattleDataProcessor::CastArtifact(int artifactId, int targetFighterId) {
    Submit(BattleRequestFactory::CastArtifact(artifactId, targetFighterId, LastRoundIndex()));
}
void LiveBattleDataProcessor::Discard(const std::vector<std::string>& uniqueIds) {
    Submit(BattleRequestFactory::Discard(LastRoundIndex(), ToNumbers(uniqueIds)));
}
void LiveBattleDataProcessor::UndoCards(const std::vector<std::string>& uniqueIds) {
    Submit(BattleRequestFactory::UndoCards(LastRoundIndex(), ToNumbers(uniqueIds)));
}
void LiveBattleDataProcessor::SubmitRoundReady() {
    Submit(BattleRequestFactory::RoundReady(LastRoundIndex()));
}
void LiveBattleDataProcessor::SolveCaptcha(int result) {
    Submit(BattleRequestFactory::SolveCaptcha(result));
}

void LiveBattleDataProcessor::SendPending() {
    constexpr double answerTimeout = 5;
    if (!sendingInput) {
        sendingInput = std::exchange(singlePendingInput, std::nullopt);
        lastSendingInputTime.reset();
    }
    if (!sendingInput) return;
    const double now = Clock::RealTime();
    const bool isRetry = lastSendingInputTime.has_value();
    if (isRetry && now - *lastSendingInputTime <= answerTimeout) return;
    if (isRetry) Main::LogWarning("InputRequest retry");
    lastSendingInputTime = now;
    const std::int64_t id = Send(*sendingInput);
    if (!isRetry) sendingInputId = id; // a late response to the first attempt counts, too
}

/// Captcha results are kept, since they don't belong to a round.
bool LiveBattleDataProcessor::DropInputs() {
    bool hasDropped = false;
    for (auto* input : {&sendingInput, &singlePendingInput}) {
        if (!*input || (*input)->messageType == BattleRequestType::solve_in_game_captcha) continue;
        input->reset();
        hasDropped = true;
    }
    return hasDropped;
}

void LiveBattleDataProcessor::OnInputAnswered(const BattleJsonResponse& response) {
    using Type = BattleRequestType;
    const Type type = sendingInput->messageType;
    if (!response.succeeded) {
        Log::Warning("sendingInput error: {}", response.error);
        // Without these two inputs, the round would never end. They are kept, so they are sent again.
        if (type == Type::round_input_ready || type == Type::round_input_discard) return;
    }
    const Json card = sendingInput->data["card_data"];
    sendingInput.reset();
    if (response.succeeded || type != Type::round_input_card) return;
    constexpr int unknownPlace = -1;
    events.onDrawCard(JsonUtil::GetInt(card, "unique_id"), unknownPlace); // the card returns to the hand
    ToastHelper::Show(LocText::Get("locid.battle.refused.action"));
}

void LiveBattleDataProcessor::Surrender() {
    if (progress.resultStatus == SceneWon) { // too late for this scene; surrenders in the next one
        Later::Call(Until([this] { return progress.resultStatus != SceneWon; }),
                    {this, &LiveBattleDataProcessor::Surrender});
        return;
    }
    if (progress.resultStatus != NoResult || link.HasLeft()) return;
    const auto profile = LocalPlayerProfile::Instance();
    const auto stage = profile->GetCardBattleStage<CardBattleStage>();
    if (stage && stage->battleGameInfo) profile->surrenderedBattle = stage->battleGameInfo->uuid;
    if (!BattleConnectorV2::Instance()->IsConnected()) return link.Abort();
    link.Leave();
    hasSurrendered = true;
    Send(BattleRequestFactory::Surrender());
    constexpr double surrenderTimeout = 5;
    TimeScheduler::Schedule({this, &LiveBattleDataProcessor::OnSurrenderTimeout}, surrenderTimeout,
                            "surrender", TimeScheduleMode::CleanOld);
}

void LiveBattleDataProcessor::OnSurrenderTimeout() {
    if (progress.resultStatus == NoResult) link.Abort();
}

void LiveBattleDataProcessor::RepeatSurrender() {
    if (!hasSurrendered) return;
    hasSurrendered = false;
    link.Rejoin();
    Surrender();
}

// Scenes

void LiveBattleDataProcessorWithNext::RequestNextScene() {
    RepeatSurrender(); // if an earlier one came too late to end the last scene
    isLeavingScene = true;
    nextBattleGameInfo.reset();
    pendingMessages.Clear();
    DropMessage();
    RestartSequence();
    BattleConnectorV2::Instance()->Flush();
    Send(BattleRequestFactory::ToNextScene());
}

std::optional<BattleGameInfo> LiveBattleDataProcessorWithNext::TakeNextBattleGameInfo() {
    LiveBattleDataProcessor::TakeNextBattleGameInfo();
    isLeavingScene = false;
    refusals = 0;
    return std::exchange(nextBattleGameInfo, std::nullopt);
}

void LiveBattleDataProcessorWithNext::OnResponse(const BattleJsonResponse& response) {
    LiveBattleDataProcessor::OnResponse(response);
    const bool isInfo = response.Is(BattleRequestType::get_game_info) || response.Is(News::game_info);
    if (isInfo && response.succeeded) nextBattleGameInfo = BattleGameInfo::FromJson(response.jData);
    // The reward means that there's no further scene.
    if (response.Is(News::pve_reward_item)) isLeavingScene = false;
    if (response.Is(BattleRequestType::to_next_scene) && !response.succeeded && isLeavingScene)
        OnNextSceneRefused();
}

void LiveBattleDataProcessorWithNext::OnNextSceneRefused() {
    constexpr int maxRefusals = 10;
    ++refusals;
    if (refusals == maxRefusals) return ShowDisconnected();
    const auto askAgain = [this] {
        if (isLeavingScene) Send(BattleRequestFactory::ToNextScene());
    };
    constexpr double pause = 1;
    Later::Call(pause, {this, askAgain});
}

void LiveBattleDataProcessorWithNext::OnReconnected() {
    LiveBattleDataProcessor::OnReconnected();
    if (!isLeavingScene) return;
    RequestNextScene(); // repeated, or the last round would be shown again
    // If the server is already in the next scene, it refuses to switch, so the scene's header and round
    // are requested, too.
    Send(BattleRequestFactory::GetGameInfo());
    Send(BattleRequestFactory::GetCurrentRoundLog());
}

// Time

void TimedLiveBattleDataProcessor::OnResponse(const BattleJsonResponse& response) {
    LiveBattleDataProcessor::OnResponse(response);
    if (!response.Is(News::round_start_soon)) return;
    const int seconds = JsonUtil::GetInt(response.jData, "seconds", -1); // -1 for no time limit
    // The message may have been queued while the battle was loading.
    expireInputTime = seconds < 0 ? -1 : response.arrivalTime + seconds * 1000LL;
    countdownArrival = response.arrival;
}

void TimedLiveBattleDataProcessor::OnMessage(BattleBinaryMessage message) {
    // Texts are read before the frames that arrived with them, so only a round that arrived after the
    // countdown ends it. The first state never does: it may have been requested twice before the battle.
    const bool beginsRound = state && message.BeginsWithFullState() && !HasReceived(message);
    if (beginsRound && message.arrival > countdownArrival) expireInputTime = -1;
    LiveBattleDataProcessor::OnMessage(std::move(message));
}
