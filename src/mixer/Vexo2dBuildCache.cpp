#include "mixer/Vexo2dBuildCache.h"

#include "engine/core/Clock.h"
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
    // Lists ask for each figure that they wait for in every frame.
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

    bool IsReady() const { return made.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }
};

std::deque<Order> orders;

/// At least one a frame, however short frames are, and all others that are ready.
void TakeFigures() {
    static std::int64_t lastFrame = -1;
    if (std::exchange(lastFrame, Clock::Frame()) == Clock::Frame() || orders.empty()) return;
    do {
        Order order = std::move(orders.front());
        orders.pop_front();
        *order.place = order.made.get();
    } while (!orders.empty() && orders.front().IsReady());
}

} // namespace

const Vexo2dBuilderResult* Vexo2dBuildCache::GetOrBuildInTurn(const std::string& vexoId, const WideInt& genes,
                                                              const AccessoryEquipmentsData* accessories) {
    static Worker worker;
    TakeFigures();
    Vexo2dBuilderResult& known = Find(vexoId, genes, accessories);
    // One that can't be made says so, and isn't tried again and again.
    if (known.skeletonDataAsset || !known.error.empty()) return &known;
    if (std::ranges::find(orders, &known, &Order::place) != orders.end()) return nullptr;
    const auto build = std::make_shared<std::packaged_task<Vexo2dBuilderResult()>>(
        [=, worn = accessories ? std::optional(*accessories) : std::nullopt] {
            return FigureBuilderUtil::BuildFromGenesText(vexoId, genes.ToHex(), worn ? &*worn : nullptr,
                                                         DefaultScale);
        });
    orders.push_back({&known, build->get_future()});
    worker.Do([build] { (*build)(); });
    return nullptr;
}
