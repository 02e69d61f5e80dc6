#pragma once

#include "mixer/SplatSkeletonMixer.h"
#include "mixer/VexoGenesStuff.h"

#include <string_view>

/// The samples that creatures are mixed from.
struct MixerSamples {
    int version = 0;
    OrderedMap<std::string, SampleSkeletonData> items;
    SplatSkeletonMixer::SortingRules sortingRules;
    /// How accessories move while a creature stands there: by slot, then by what it shows.
    OrderedMap<std::string, SampleAnimationData::Shared<SampleAnimationSlotData>> accessoryAnims;
};

/// All their movements.
struct MixerAnimations {
    struct Header {
        std::string name;
        /// The movements of samples that name none of their own; empty when those stand still.
        std::string defaultKey;
    };
    struct Items {
        std::vector<Header> header;
        SampleAnimationData::Shared<SampleAnimationData> animations; ///< by key
    };

    int version = 0;
    Items items;
};

/// Makes whole skeletons of samples and movements.
class VexoMixerStuff {
public:
    /// False when one of the texts is none of its files.
    bool Load(std::string_view samplesJson, std::string_view animationsJson);

    /// The skeleton of the samples that a combo names, in the colours of a row of the palette. The digits of
    /// `colorShift` stand for the kinds of parts, the body's first: those with a 1 take the second pair.
    /// Throws std::invalid_argument when there is no such sample.
    SampleSkeletonData GenerateAssetLite(const AdultCombo& combo, int colorVariant, int colorShift) const;

private:
    void MixAnimations(const SplatSkeletonMixer::Parts& parts, SampleSkeletonData& mixed) const;
    void AnimateAccessories(const AdultCombo& combo, SampleSkeletonData& mixed) const;
    std::shared_ptr<const SampleAnimationData> FindAnimation(const std::string& key) const;

    MixerSamples samples;
    MixerAnimations movements;
    // All that these move.
    std::vector<std::string> movedBones;
    std::vector<std::string> movedSlots;
};
