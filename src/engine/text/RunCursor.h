#pragma once

#include "engine/text/Markup.h"

#include <algorithm>
#include <limits>
#include <span>

/// Finds the style of one character after another. Their positions must ascend.
class RunCursor {
public:
    explicit RunCursor(std::span<const Markup::Run> all, int position = 0)
        : runs(all) {
        const auto next = std::upper_bound(runs.begin(), runs.end(), position,
                                           [](int unit, const Markup::Run& run) { return unit < run.first; });
        at = size_t(next - runs.begin()) - 1;
    }

    const Markup::Run& Get(int position) {
        while (End() <= position) ++at;
        return runs[at];
    }
    /// The end of the run that was found last.
    int End() const { return at + 1 < runs.size() ? runs[at + 1].first : std::numeric_limits<int>::max(); }

private:
    std::span<const Markup::Run> runs;
    size_t at;
};

/// The font size of a run in a text of the size `fontSize`.
inline float SizeOf(const Markup::Run& run, float fontSize) {
    return run.size > 0 ? run.size : fontSize * run.scale;
}
