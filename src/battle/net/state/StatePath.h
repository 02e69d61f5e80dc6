#pragma once

#include <array>
#include <cstdint>
#include <stdexcept>

/// The position of a part in the mirrored state: the field numbers and indexes that lead to it from the root.
class StatePath {
public:
    static const StatePath Root;

    StatePath Child(int index) const {
        StatePath child = *this;
        child.steps.at(depth) = static_cast<std::uint16_t>(index);
        ++child.depth;
        return child;
    }
    StatePath Parent() const {
        if (depth == 0) return Root;
        StatePath parent = *this;
        --parent.depth;
        parent.steps[parent.depth] = 0;
        return parent;
    }
    /// Returns the last step; 0 for the root.
    int Index() const { return depth > 0 ? steps[depth - 1u] : 0; }

    bool operator==(const StatePath&) const = default;

private:
    std::array<std::uint16_t, 7> steps{}; ///< No part is nested deeper.
    std::uint16_t depth = 0;
};
inline constexpr StatePath StatePath::Root{};
