#include "battle/flow/SilenceWatch.h"

#include "battle/net/BattleConnectorV2.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"

#include <utility>

void SilenceWatch::Step(std::optional<double> patience) {
    if (std::exchange(lastPatience, patience) != patience) Reset(); // another wait
    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    const bool isNews = std::exchange(lastNews, connector->GetLastNewsTime()) != connector->GetLastNewsTime();
    if (!patience || !connector->IsAuthorized() || isNews) return Reset();
    silence += Clock::UnscaledDelta();
    if (silence < *patience) return;
    Log::Warning("The battle server has been silent for {} seconds", *patience);
    connector->Disconnect();
    Reset();
}
