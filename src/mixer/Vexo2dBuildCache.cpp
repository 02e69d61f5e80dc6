#include "mixer/Vexo2dBuildCache.h"

#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/platform/Worker.h"
#include "mixer/FigureBuilderUtil.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <deque>
#include <future>
#include <map>

/// Without a figure until it is made.
static Vexo2dBuilderResult& Find(const std::string& vexoId, const WideInt& genes,
                                 const AccessoryEquipmentsData* accessories) {
    static std::map<std::tuple<std::string, WideInt, std::string>, Vexo2dBuilderResult> cached;
    std::string worn;
    if (accessories)
        worn = fmt::format("{} {}", accessories->hasMysticSuit, fmt::join(accessories->equipments, " "));
    return cached[{vexoId, genes, std::move(worn)}];
}

const Vexo2dBuilderResult& Vexo2dBuildCache::GetOrBuild(const std::string& vexoId, const WideInt& genes,
                                                        const AccessoryEquipmentsData* accessories) {
    Vexo2dBuilderResult& result = Find(vexoId, genes, accessories);
    if (!result.skeletonDataAsset)
        result = FigureBuilderUtil::BuildFromGenesText(vexoId, genes.ToHex(), accessories, DefaultScale);
    return result;
}

namespace {

/// A figure that is being made on another thread.
struct Order {
    Vexo2dBuilderResult* place;
    std::future<Vexo2dBuilderResult> made;

    bool IsReady(std::chrono::microseconds patience = {}) const {
        return made.wait_for(patience) == std::future_status::ready;
    }
};

std::deque<Order> orders;

/// Those that are ready. A player's frame isn't held up for more; where tests set the time it stands still
/// meanwhile, and each frame brings at least one.
void TakeFigures() {
    if (orders.empty()) return;
    const double begin = Clock::RealTime();
    while (!orders.front().IsReady(std::chrono::microseconds(50))) {
        if (Clock::RealTime() != begin) return;
    }
    do {
        Order order = std::move(orders.front());
        orders.pop_front();
        *order.place = order.made.get();
    } while (!orders.empty() && orders.front().IsReady());
}

[[maybe_unused]] const bool isPartOfFrame = (Frame::Add(Frame::Step::Input, &TakeFigures), true);

} // namespace

// One that can't be made says so, and isn't tried again and again.
bool Vexo2dBuildCache::IsReady(const Vexo2dBuilderResult& result) {
    return result.skeletonDataAsset || !result.error.empty();
}

const Vexo2dBuilderResult& Vexo2dBuildCache::GetOrBuildInTurn(const std::string& vexoId, const WideInt& genes,
                                                              const AccessoryEquipmentsData* accessories) {
    static Worker worker;
    Vexo2dBuilderResult& known = Find(vexoId, genes, accessories);
    if (IsReady(known) || std::ranges::find(orders, &known, &Order::place) != orders.end()) return known;
    const auto build = std::make_shared<std::packaged_task<Vexo2dBuilderResult()>>(
        [=, worn = accessories ? std::optional(*accessories) : std::nullopt] {
            return FigureBuilderUtil::BuildFromGenesText(vexoId, genes.ToHex(), worn ? &*worn : nullptr,
                                                         DefaultScale);
        });
    orders.push_back({&known, build->get_future()});
    worker.Do([build] { (*build)(); });
    return known;
}
