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

/// Leaving the battle's scene closes the line, unless the player's rewards are still to come.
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

ProcessorLink::ProcessorLink(User& user, const BattleProgress& progress, const char* name, const char* screen)
    : user(user)
    , progress(progress)
    , name(name)
    , screen(screen)
    , connectionID(BattleConnectorV2::Instance()->GetConnectionID())
    , lastTick(Clock::UtcMilliseconds()) {
    SceneObject::Create(name)->AddComponent<ProcessorUpdateHook>()->onUpdate = {this, &ProcessorLink::Tick};
}

bool ProcessorLink::NeedsLine() const {
    const int result = progress.resultStatus;
    const bool isLastSceneWon =
        result == IBattleDataProcessor::SceneWon && LocalPlayerProfile::Instance()->HasBattleReward();
    return !hasLeft && !isLastSceneWon && result != 0 && result != 1 && result != 2;
}

void ProcessorLink::Abort() {
    Leave();
    BattleEventBus::Dispatch(BattleEventId::OnAbortBattle);
}

void ProcessorLink::Tick() {
    // The line may come back in the very moment in which the player leaves.
    if (!hasLeft && popup && popup->GetResult() == false) return Abort();

    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    const bool isNew = connector->IsAuthorized() && connector->GetConnectionID() != connectionID;
    if (isNew && NeedsLine()) {
        Main::TrackingLog("Exception.{}.Reconnected", name);
        connectionID = connector->GetConnectionID();
        catchingUp.reset();
        connector->Flush();
        return user.OnNewLine();
    }

    NoticeAbsence();
    // Also without a line: its last words may say why it was closed.
    ReadResponses();
    if (auto message = connector->PopBinary(); message && !catchingUp) user.OnMessage(std::move(*message));
    if (connector->IsAuthorized()) {
        if (!catchingUp) user.OnLine();
    } else if (NeedsLine() && user.HasPlayedAll()) {
        OfferReconnection();
    }
}

void ProcessorLink::NoticeAbsence() {
    constexpr std::int64_t longestFrame = 10'000;
    const std::int64_t now = Clock::UtcMilliseconds();
    if (now - std::exchange(lastTick, now) < longestFrame || !NeedsLine()) return;
    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    if (connector->IsAuthorized()) catchingUp = connector->SendRequest(BattleRequestFactory::GetGameInfo());
}

void ProcessorLink::ReadResponses() {
    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    while (const auto response = connector->PopJson()) {
        if (response->Is(BattleRequestType::ping)) continue;
        // On a broken line only news count. What was asked there is asked again on the next one.
        if (!connector->IsAuthorized() && response->requestId != 0) continue;
        if (response->requestId == catchingUp) {
            Main::TrackingLog("Exception.{}.Returned", name);
            catchingUp.reset();
            while (connector->PopBinary()) continue;
            user.OnNewLine();
            continue;
        }
        // The player goes on elsewhere, and two clients would throw out each other in turn.
        if (response->Is(BattleServerMessageType::connection_terminated)) Leave();
        SignalHub::Emit(BattleResponseSignal{response});
        user.OnResponse(*response);
    }
}

void ProcessorLink::OfferReconnection() {
    if (popup && (popup->IsActive() || popup->IsFreezing())) return;
    Main::TrackingLog("{}.Reconnecting", name);
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen(screen));
    popup = dynamic_cast<ReconnectPopup*>(
        UIManager::Instance()->Show(ViewNames::Battle::ReconnectPopup, {.tapFaderToClose = false}));
}
