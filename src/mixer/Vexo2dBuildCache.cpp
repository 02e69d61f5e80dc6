#include "mixer/Vexo2dBuildCache.h"

#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/platform/Worker.h"
#include "mixer/FigureBuilderUtil.h"
#include "models/creatures/CreatureStatusRegistry.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <deque>
#include <future>
#include <map>

namespace {

using FigurePtr = std::shared_ptr<Vexo2dBuilderResult>;
/// The creature's ID, its genes and its accessories.
using Key = std::tuple<std::string, WideInt, std::string>;

struct Entry {
    FigurePtr figure; ///< the result is empty until it is built
    std::uint64_t lastAsked = 0;

    /// Whether somebody shows the figure or waits for it.
    bool IsInUse() const { return figure.use_count() > 1 || figure->skeletonDataAsset.use_count() > 1; }
};

std::map<Key, Entry> cached;

/// Drops the figure that was requested longest ago. Returns false if all are needed.
bool DropOldest() {
    const std::vector<std::string> recentlySeen = CreatureStatusRegistry::GetCreatureIds();
    const auto isRecentlySeen = [&](const std::string& creature) {
        return std::ranges::find(recentlySeen, creature) != recentlySeen.end();
    };
    auto oldest = cached.end();
    for (auto one = cached.begin(); one != cached.end(); ++one) {
        const auto& [key, entry] = *one;
        const std::string& creature = std::get<0>(key);
        const bool isOlder = oldest == cached.end() || entry.lastAsked < oldest->second.lastAsked;
        if (isOlder && !entry.IsInUse() && !isRecentlySeen(creature)) oldest = one;
    }
    if (oldest == cached.end()) return false;
    cached.erase(oldest);
    return true;
}

void DropSurplus() {
    while (cached.size() > Vexo2dBuildCache::Capacity) {
        const bool hasDropped = DropOldest();
        if (!hasDropped) return;
    }
}

FigurePtr FindOrAdd(const std::string& vexoId, const WideInt& genes,
                    const AccessoryEquipmentsData* accessories) {
    static std::uint64_t count = 0;
    std::string worn;
    if (accessories)
        worn = fmt::format("{} {}", accessories->hasMysticSuit, fmt::join(accessories->equipments, " "));
    Entry& entry = cached[{vexoId, genes, std::move(worn)}];
    entry.lastAsked = ++count;
    if (entry.figure) return entry.figure;
    const auto figure = std::make_shared<Vexo2dBuilderResult>();
    entry.figure = figure;
    DropSurplus(); // keeps the new entry, since `figure` is in use
    return figure;
}

/// A figure that is being built on another thread.
struct PendingFigure {
    FigurePtr figure;
    std::future<Vexo2dBuilderResult> result;

    bool IsReady(std::chrono::microseconds patience = {}) const {
        return result.wait_for(patience) == std::future_status::ready;
    }
};

std::deque<PendingFigure> pending;

/// Takes the figures that are ready, without making the frame wait for others.
void CollectFinishedFigures() {
    if (pending.empty()) return;
    // Normally, a frame waits only once, for 50 microseconds at most. If a test has stopped the clock, the
    // frame waits until the first figure is ready, so that the test doesn't depend on the computer's speed.
    const double start = Clock::RealTime();
    while (!pending.front().IsReady(std::chrono::microseconds(50))) {
        const bool isTestTime = Clock::RealTime() == start; // although IsReady has waited
        if (!isTestTime) return;
    }
    do {
        PendingFigure finished = std::move(pending.front());
        pending.pop_front();
        *finished.figure = finished.result.get();
    } while (!pending.empty() && pending.front().IsReady());
}

[[maybe_unused]] const bool isPartOfFrame = (Frame::Add(Frame::Step::Input, &CollectFinishedFigures), true);

} // namespace

Vexo2dBuildCache::Figure Vexo2dBuildCache::GetOrBuild(const std::string& vexoId, const WideInt& genes,
                                                      const AccessoryEquipmentsData* accessories) {
    const FigurePtr result = FindOrAdd(vexoId, genes, accessories);
    if (!result->skeletonDataAsset)
        *result = FigureBuilderUtil::BuildFromGenesText(vexoId, genes.ToHex(), accessories, DefaultScale);
    return result;
}

// A figure that can't be built counts as ready, so that it isn't tried again and again.
bool Vexo2dBuildCache::IsReady(const Vexo2dBuilderResult& result) {
    return result.skeletonDataAsset || !result.error.empty();
}

Vexo2dBuildCache::Figure Vexo2dBuildCache::GetOrBuildAsync(const std::string& vexoId, const WideInt& genes,
                                                           const AccessoryEquipmentsData* accessories) {
    static Worker worker;
    const FigurePtr known = FindOrAdd(vexoId, genes, accessories);
    if (IsReady(*known) || std::ranges::find(pending, known, &PendingFigure::figure) != pending.end())
        return known;
    const auto worn = accessories ? std::optional(*accessories) : std::nullopt;
    const auto build = [vexoId, genes, worn] {
        return FigureBuilderUtil::BuildFromGenesText(vexoId, genes.ToHex(), worn ? &*worn : nullptr,
                                                     DefaultScale);
    };
    const auto task = std::make_shared<std::packaged_task<Vexo2dBuilderResult()>>(build);
    pending.push_back({.figure = known, .result = task->get_future()});
    worker.Do([task] { (*task)(); });
    return known;
}

std::size_t Vexo2dBuildCache::GetCount() {
    return cached.size();
}
