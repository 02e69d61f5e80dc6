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

/// Returns the CPU time that `action` takes on this thread, in seconds. Other threads
/// and programs aren't included.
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
    /// Seconds until the frame is drawn. Only reliable if the machine is otherwise idle.
    double whole = 0;
    /// Seconds of the client's own work, without the driver's share, which is measured by drawing
    /// the same frame again.
    double own = 0;
    /// Memory allocations, except for those while drawing.
    std::int64_t allocations = 0;

    /// Runs and draws a frame, including `action`: what the player or the game does in that frame.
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

    /// Repeats a measured frame for a benchmark with manual time, and also reports the client's own work.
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
