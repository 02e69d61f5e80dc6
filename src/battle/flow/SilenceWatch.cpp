#include "battle/flow/SilenceWatch.h"

#include "battle/net/BattleConnectorV2.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"

#include <algorithm>
#include <utility>

void SilenceWatch::Step(std::optional<double> patience) {
    if (std::exchange(lastPatience, patience) != patience) Reset(); // another wait
    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    if (!patience || !connector->IsAuthorized()) return Reset();
    if (!begin) begin = Clock::RealTime();
    if (Clock::RealTime() - std::max(*begin, connector->GetLastNewsTime()) < *patience) return;
    Log::Warning("The battle server has been silent for {} seconds", *patience);
    connector->Disconnect();
    Reset();
}
