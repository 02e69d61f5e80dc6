#pragma once

#include "../tests/Allocations.h"
#include "engine/core/Frame.h"
#include "engine/graphics/Renderer.h"
#include "engine/stage/Stage.h"

#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <ctime>

/// What this thread works, in seconds; others may need the processor meanwhile.
double MeasureCpuTime(const auto& action) {
    const auto now = [] {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
    };
    const double start = now();
    action();
    return now() - start;
}

struct FrameCost {
    /// Seconds until the picture is done. Only a quiet machine tells the truth here.
    double whole = 0;
    /// The client's own work. What the driver takes is known from drawing the same picture once more, and
    /// left out.
    double own = 0;
    /// Of memory, apart from drawing.
    std::int64_t allocations = 0;

    /// Runs and draws a frame. `action` belongs to it: what the player or the game does there.
    static FrameCost Measure(Renderer& renderer, const auto& action) {
        using Clock = std::chrono::steady_clock;
        const auto draw = [&] { Stage::DrawCameras(renderer); };
        const std::int64_t before = ::allocations;
        const auto start = Clock::now();
        const double step = MeasureCpuTime([&] {
            action();
            Frame::Run(1.0 / 60);
        });
        const std::int64_t allocated = ::allocations - before;
        const double first = MeasureCpuTime(draw);
        glFinish();
        const std::chrono::duration<double> whole = Clock::now() - start;
        const double again = MeasureCpuTime(draw);
        glFinish();
        return {.whole = whole.count(), .own = step + std::max(first - again, 0.0), .allocations = allocated};
    }
    static FrameCost Measure(Renderer& renderer) {
        return Measure(renderer, [] {});
    }

    /// Repeats a measured frame for a benchmark with manual time, which tells the client's own work, too.
    static void Repeat(benchmark::State& state, const auto& frame) {
        double own = 0;
        for (auto _ : state) {
            const FrameCost cost = frame();
            state.SetIterationTime(cost.whole);
            own += cost.own;
        }
        state.counters["own us"] = benchmark::Counter(own * 1e6, benchmark::Counter::kAvgIterations);
    }
};
