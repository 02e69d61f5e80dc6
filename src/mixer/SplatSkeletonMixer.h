#pragma once

#include "engine/animation/SampleSkeletonData.h"

#include <array>
#include <string_view>

/// The sample that a creature uses for one kind of part, and its colours.
struct MixedPart {
    const SampleSkeletonData* sample = nullptr; ///< null if the creature has no such part
    // `colorVariant` is a row of the palette. `colorShift` is 2 if the part uses the second pair of colours
    // there, otherwise 0.
    std::uint8_t colorVariant = 0;
    std::uint8_t colorShift = 0;
};

/// Builds a creature's skeleton from the samples of its parts. Each bone, slot and picture comes from the
/// part whose kind its name begins with, or else from the body.
namespace SplatSkeletonMixer {

inline constexpr std::array<std::string_view, 7> Kinds = {"body", "back", "ear",  "eyes",
                                                          "horn", "tail", "mouth"};
/// The index of the kind that the name begins with; 0, the body, for all other names.
std::size_t GetKindIndex(std::string_view name);

/// Indexed by kind.
using Parts = std::array<MixedPart, Kinds.size()>;
/// For each name, the names that have to come before it, contrary to the order in the samples.
using SortingRules = OrderedMap<std::string, std::vector<std::string>>;

/// Instead of a tint, red and green in a slot's colour select the part's colours from the palette. Throws
/// std::invalid_argument if there is no body.
SampleSkeletonData Mix(const Parts& parts, const SortingRules& rules);

} // namespace SplatSkeletonMixer
