#pragma once

#include "engine/text/Markup.h"

#include <algorithm>
#include <limits>
#include <span>

/// Finds the look of one character after the other; quick as long as positions ascend.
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
    /// Where the look that was found last ends.
    int End() const { return at + 1 < runs.size() ? runs[at + 1].first : std::numeric_limits<int>::max(); }

private:
    std::span<const Markup::Run> runs;
    size_t at;
};

/// The font size that a run has in a text of the given size.
inline float SizeOf(const Markup::Run& run, float fontSize) {
    return run.size > 0 ? run.size : fontSize * run.scale;
}
