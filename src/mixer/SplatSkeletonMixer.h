#pragma once

#include "engine/animation/SampleSkeletonData.h"

#include <array>
#include <string_view>

/// What a creature has of one kind of samples.
struct MixedPart {
    const SampleSkeletonData* sample = nullptr; ///< none when it has no such part
    // Its colours: the row of the palette, and 2 when it takes the second pair of them.
    std::uint8_t colorVariant = 0;
    std::uint8_t colorShift = 0;
};

/// Puts the skeleton of a creature together from the samples of its parts. Each bone, slot and picture comes
/// from the sample that owns it: names begin with the kind that they belong to, and all others are the
/// body's.
namespace SplatSkeletonMixer {

inline constexpr std::array<std::string_view, 7> Kinds = {"body", "back", "ear",  "eyes",
                                                          "horn", "tail", "mouth"};
/// The number of the kind that a name belongs to.
std::size_t GetKindIndex(std::string_view name);

/// By kind.
using Parts = std::array<MixedPart, Kinds.size()>;
/// Which names come after which others, against the order of the samples.
using SortingRules = OrderedMap<std::string, std::vector<std::string>>;

/// A slot's colour says in red and green which colours of the palette it has. Throws std::invalid_argument
/// when there is no body.
SampleSkeletonData Mix(const Parts& parts, const SortingRules& rules);

} // namespace SplatSkeletonMixer
