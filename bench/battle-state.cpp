// How long it takes to read a battle's whole state, compared to reading the same state as JSON.

#include "battle/net/state/BattleState.h"
#include "engine/data/Json.h"
#include "engine/platform/Files.h"

#include <benchmark/benchmark.h>

namespace {

/// The state at the start of a recorded battle: six creatures and their cards.
const Json& FirstStep() {
    static const Json battles = Json::Parse(Files::Read(RECORDED_BATTLES).value());
    return battles[0][0];
}

void DecodeFullState(benchmark::State& state) {
    std::string bytes;
    const std::string& digits = FirstStep()["whole"].Text();
    for (std::size_t at = 0; at < digits.size(); at += 2) {
        bytes += static_cast<char>(std::stoi(digits.substr(at, 2), nullptr, 16));
    }
    for (auto _ : state) {
        StateReader reader(bytes);
        std::shared_ptr<BattleState> battle;
        ApplyStateOps(battle, reader, true);
        benchmark::DoNotOptimize(battle);
    }
}
BENCHMARK(DecodeFullState)->Unit(benchmark::kMicrosecond);

void ParseSameAsJson(benchmark::State& state) {
    const std::string text = FirstStep()["state"].ToText();
    for (auto _ : state) benchmark::DoNotOptimize(Json::Parse(text));
}
BENCHMARK(ParseSameAsJson)->Unit(benchmark::kMicrosecond);

} // namespace
