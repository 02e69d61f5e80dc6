#include "content/creatures/GenesFetcher.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "engine/core/Clock.h"
#include "engine/core/Later.h"
#include "models/creatures/GenesData.h"
#include "models/creatures/GenesDecoder.h"
#include "store/GameServerAPI.h"
#include "store/actions/CreatureActions.h"

#include <algorithm>

static constexpr std::size_t maxBatch = 20;
static constexpr double collectSeconds = 0.5;
static constexpr double maxWait = 15;

GenesFetcher::GenesFetcher() {
    GameServerAPI::RegisterStateChangeEvent<GenesData>(this, &GenesFetcher::AnswerRequests);
}

WideInt GenesFetcher::GetKnownGenes(const std::string& vexoId) {
    return GenesDecoder::ParseGenes(GameServerAPI::Store()->GetGenes()->GetVexoGenes(vexoId));
}

void GenesFetcher::RequestGenes(int vexoId, GenesCallback onGenes) {
    RequestGenes(std::to_string(vexoId), std::move(onGenes));
}

void GenesFetcher::RequestGenes(const std::string& vexoId, GenesCallback onGenes) {
    const WideInt known = GetKnownGenes(vexoId);
    if (!known.IsZero()) return onGenes(known); // does nothing if `onGenes` is empty

    const auto has = [&](const std::vector<std::string>& ids) {
        return std::ranges::find(ids, vexoId) != ids.end();
    };
    const bool isQueried = has(toQueryGenes) || has(queryingGenes);
    if (!isQueried) {
        toQueryGenes.push_back(vexoId);
        const bool isFirstOfBatch = toQueryGenes.size() == 1;
        if (isFirstOfBatch)
            Later::Call(UnscaledSeconds(collectSeconds), {this, &GenesFetcher::SendNextBatch});
    }
    if (!onGenes) return; // the caller only wants the genes to be loaded
    // AnswerRequests also runs when genes arrive. The call below is for those that don't.
    const double deadline = Clock::RealTime() + maxWait;
    requests.push_back({vexoId, std::move(onGenes), deadline});
    Later::Call(Until([deadline] { return Clock::RealTime() >= deadline; }),
                {this, &GenesFetcher::AnswerRequests});
}

void GenesFetcher::SendNextBatch() {
    if (toQueryGenes.empty()) return;
    const std::size_t batchSize = std::min(toQueryGenes.size(), maxBatch);
    const auto end = toQueryGenes.begin() + static_cast<std::ptrdiff_t>(batchSize);
    // This may replace a batch whose response is still to come. At worst, its genes are requested twice.
    queryingGenes.assign(toQueryGenes.begin(), end);
    toQueryGenes.erase(toQueryGenes.begin(), end);
    const auto onAnswer = [this, batch = queryingGenes] {
        for (const std::string& id : batch) {
            const WideInt genes = GetKnownGenes(id);
            if (!genes.IsZero()) SignalHub::Emit(GenesLoadedSignal{id, genes});
        }
        queryingGenes.clear(); // missing genes may be requested again
        SendNextBatch();
    };
    GameServerAPI::Dispatch(StoreActions::GetVexosGenes(queryingGenes), {this, onAnswer});
}

void GenesFetcher::AnswerRequests() {
    // Callbacks may add requests, so the list is updated before they are called.
    std::vector<Request> stillWaiting;
    std::vector<std::pair<GenesCallback, WideInt>> ready;
    for (Request& request : requests) {
        const WideInt genes = GetKnownGenes(request.vexoId);
        if (genes.IsZero() && request.deadline > Clock::RealTime()) {
            stillWaiting.push_back(std::move(request));
        } else {
            ready.emplace_back(std::move(request.onGenes), genes);
        }
    }
    requests = std::move(stillWaiting);
    for (const auto& [onGenes, genes] : ready) onGenes(genes);
}
