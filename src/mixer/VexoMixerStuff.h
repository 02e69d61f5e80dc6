#pragma once

#include "mixer/SplatSkeletonMixer.h"
#include "mixer/VexoGenesStuff.h"

#include <string_view>

/// The samples from which creatures are mixed.
struct MixerSamples {
    int version = 0;
    OrderedMap<std::string, SampleSkeletonData> items;
    SplatSkeletonMixer::SortingRules sortingRules;
    /// Animations of accessories while the creature is idle, by slot and then by accessory.
    OrderedMap<std::string, SampleAnimationData::Shared<SampleAnimationSlotData>> accessoryAnims;
};

/// The animations of all samples.
struct MixerAnimations {
    struct Header {
        std::string name;
        /// The animation of samples that don't name their own; empty if these stand still.
        std::string defaultKey;
    };
    struct Items {
        std::vector<Header> header;
        SampleAnimationData::Shared<SampleAnimationData> animations; ///< by key
    };

    int version = 0;
    Items items;
};

/// Mixes complete skeletons, with animations, from samples.
class VexoMixerStuff {
public:
    /// Returns false if one of the files is invalid.
    bool Load(std::string_view samplesJson, std::string_view animationsJson);

    /// Mixes the skeleton from the samples in `combo`, with the colours in a row of the palette. `colorShift`
    /// has one binary digit for each kind of part, the body's first: parts with a 1 use the second pair of
    /// colours. Throws std::invalid_argument if there is no such sample.
    SampleSkeletonData GenerateAssetLite(const AdultCombo& combo, int colorVariant, int colorShift) const;

private:
    void MixAnimations(const SplatSkeletonMixer::Parts& parts, SampleSkeletonData& mixed) const;
    void AnimateAccessories(const AdultCombo& combo, SampleSkeletonData& mixed) const;
    std::shared_ptr<const SampleAnimationData> FindAnimation(const std::string& key) const;

    MixerSamples samples;
    MixerAnimations movements;
    // All bones and slots that an animation moves.
    std::vector<std::string> movedBones;
    std::vector<std::string> movedSlots;
};
