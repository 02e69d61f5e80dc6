/*
 * Adds up frame times while a timeout applies, the connection is authorized and no message
 * arrives; a change in any of these starts the count again.
 */
#include "battle/flow/SilenceWatch.h"

#include "battle/net/BattleConnectorV2.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"

void SilenceWatch::Step(std::optional<double> timeout) {
    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    const bool isAnotherWait = timeout != lastTimeout;
    const bool hasNewMessage = connector->GetLastMessageTime() != lastMessageTime;
    lastTimeout = timeout;
    lastMessageTime = connector->GetLastMessageTime();
    if (isAnotherWait) Reset(); // this frame already counts for the new wait
    if (!timeout || !connector->IsAuthorized() || hasNewMessage) return Reset();
    silence += Clock::UnscaledDelta();
    if (silence < *timeout) return;
    Log::Warning("Disconnecting: the battle server has been silent for {} seconds", *timeout);
    connector->Disconnect();
    // Starts over, so that the next frame doesn't disconnect again at once.
    Reset();
}
