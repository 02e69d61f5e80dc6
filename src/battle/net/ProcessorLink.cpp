#include "battle/net/ProcessorLink.h"

#include "app/Main.h"
#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/hud/ReconnectPopup.h"
#include "battle/net/BattleConnectorV2.h"
#include "battle/net/BattleProgress.h"
#include "battle/net/BattleRequestFactory.h"
#include "battle/net/IBattleDataProcessor.h"
#include "config/ViewNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "models/LocalPlayerProfile.h"
#include "ui/framework/UIManager.h"

/// Updates the link once per frame. Disconnects when the battle's scene is destroyed, unless the result
/// screen still has to wait for the rewards.
class ProcessorUpdateHook : public Component {
public:
    Callback<> onUpdate;

protected:
    void OnFrame() override { onUpdate(); }
    void OnDestroyed() override {
        if (!BattleConnectorV2::InstanceExists() || !LocalPlayerProfile::InstanceExists()) return;
        const auto profile = LocalPlayerProfile::Instance();
        const bool hasLeft = !profile->GetPlayingStage().IsCardBattleStage();
        if (hasLeft || profile->HasBattleReward()) BattleConnectorV2::Instance()->Disconnect();
    }
};

REFLECT(ProcessorUpdateHook, Component) {}

ProcessorLink::ProcessorLink(Processor& processor, const BattleProgress& progress, const char* name,
                             const char* screen)
    : processor(processor)
    , progress(progress)
    , name(name)
    , screen(screen)
    , connectionID(BattleConnectorV2::Instance()->GetConnectionID())
    , lastTick(Clock::UtcMilliseconds()) {
    SceneObject::Create(name)->AddComponent<ProcessorUpdateHook>()->onUpdate = {this, &ProcessorLink::Tick};
}

bool ProcessorLink::NeedsConnection() const {
    const int result = progress.resultStatus;
    const bool isDecided = result == 0 || result == 1 || result == 2;
    const bool isLastSceneWon =
        result == IBattleDataProcessor::SceneWon && LocalPlayerProfile::Instance()->HasBattleReward();
    return !hasLeft && !isDecided && !isLastSceneWon;
}

void ProcessorLink::Abort() {
    Leave();
    BattleEventBus::Dispatch(BattleEventId::OnAbortBattle);
}

void ProcessorLink::Tick() {
    // Checked first, since the connection may be restored in the same frame.
    const bool hasGivenUp = popup && popup->GetResult() == false; // empty while the popup is open
    if (!hasLeft && hasGivenUp) return Abort();
    if (TakeNewConnection()) return processor.OnReconnected();

    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    CatchUpAfterSleep();
    // Also read while disconnected: the last messages may explain why.
    ReadResponses();
    auto message = connector->PopBinary();
    if (message && !catchUpRequest) processor.OnMessage(std::move(*message));
    if (connector->IsAuthorized()) {
        if (!catchUpRequest) processor.SendPending();
    } else if (NeedsConnection() && processor.HasPlayedAll()) {
        ShowReconnectPopup();
    }
}

bool ProcessorLink::TakeNewConnection() {
    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    const bool isNew = connector->IsAuthorized() && connector->GetConnectionID() != connectionID;
    if (!isNew || !NeedsConnection()) return false;
    Main::TrackingLog("Exception.{}.Reconnected", name);
    connectionID = connector->GetConnectionID();
    catchUpRequest.reset();
    connector->Flush();
    return true;
}

void ProcessorLink::CatchUpAfterSleep() {
    constexpr std::int64_t longestFrame = 10'000; // in milliseconds
    const std::int64_t now = Clock::UtcMilliseconds();
    const bool wasAsleep = now - lastTick >= longestFrame;
    lastTick = now;
    if (!wasAsleep || !NeedsConnection()) return;
    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    // Only the answer itself matters: it marks the end of the frames that have piled up. They are dropped,
    // and the current round is requested instead.
    if (connector->IsAuthorized())
        catchUpRequest = connector->SendRequest(BattleRequestFactory::GetGameInfo());
}

void ProcessorLink::ReadResponses() {
    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    while (const auto response = connector->PopJson()) {
        if (response->Is(BattleRequestType::ping)) continue;
        // After a disconnect, answers are skipped, because their requests are repeated on
        // the next connection.
        if (!connector->IsAuthorized() && response->requestId != 0) continue;
        if (response->requestId == catchUpRequest) {
            Main::TrackingLog("Exception.{}.Returned", name);
            catchUpRequest.reset();
            while (connector->PopBinary()) continue; // drops the waiting frames
            processor.OnReconnected();
            continue;
        }
        // The player continues on another device, and two clients would keep disconnecting each other.
        if (response->Is(BattleServerMessageType::connection_terminated)) Leave();
        SignalHub::Emit(BattleResponseSignal{response});
        processor.OnResponse(*response);
    }
}

void ProcessorLink::ShowReconnectPopup() {
    if (popup && popup->IsOpen()) return;
    Main::TrackingLog("{}.Reconnecting", name);
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen(screen));
    popup = dynamic_cast<ReconnectPopup*>(
        UIManager::Instance()->Show(ViewNames::Battle::ReconnectPopup, {.tapFaderToClose = false}));
}
