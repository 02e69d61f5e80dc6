#pragma once

#include "engine/animation/SkeletonAtlas.h"
#include "engine/stage/SkeletonAsset.h"
#include "mixer/VexoMixerStuff.h"

#include <optional>

struct Vexo2dBuilderResult {
    /// Why there is no figure; empty if there is one.
    std::string error;
    std::shared_ptr<const SkeletonAsset> skeletonDataAsset;
    /// What the figure was mixed from.
    AdultCombo adultCombo;
};

/// Builds figures of creatures, for the world and for canvases. Mixer::Builder() is the client's builder.
///
/// Callers may add these entries to a creature's combo, or pass them as `meta`:
///
///     "body.skin": "2"                     another skin for the body, 1 to 3
///     "horn.stage": "1", "horn.skin": "1"  the same part in another stage or skin
///     "horn.lv2": "1"                      the part evolved; the result's combo keeps the original sample
///     "fallback-default": "1"              the part's default sample if the requested one doesn't exist
///     "accessory-suit-off": "1"            without the suit that mystic creatures wear
///     "accessory-air": "accessory-air1"    with an accessory
class Vexo2dBuilder {
public:
    /// The error in a result without a figure.
    static constexpr const char* Failure = "GenerateAsset Failed";

    /// Loads the content of a folder. If something is missing, logs an error and returns an empty optional.
    static std::optional<Vexo2dBuilder> Load(const std::string& folder);

    /// `genes` are hexadecimal digits, with or without 0x. `scale` is a factor for the lengths of the figure.
    Vexo2dBuilderResult BuildSpineFromGene(const std::string& vexoId, std::string_view genes,
                                           const AdultCombo& meta, float scale) const;
    Vexo2dBuilderResult BuildSpineFromGene(const std::string& vexoId, const VexoBodyStructure& body,
                                           const AdultCombo& meta, float scale) const;
    Vexo2dBuilderResult BuildSpineAdultCombo(AdultCombo combo, int colorVariant, float scale) const;

    const VexoGenesStuff& GetGenesStuff() const { return genes; }

    /// Adds spaces in front of an ID to centre it in the six digits that a mystic creature wears.
    static std::string PadId(const std::string& vexoId);

private:
    std::shared_ptr<const SkeletonAsset> CreateAsset(const AdultCombo& combo, int colorVariant,
                                                     float scale) const;

    VexoGenesStuff genes;
    VexoMixerStuff samples;
    SkeletonAtlas atlas;
    std::vector<SkeletonAsset::Page> pages;
};
