#pragma once

#include "engine/animation/SkeletonAtlas.h"
#include "engine/stage/SkeletonAsset.h"
#include "mixer/VexoMixerStuff.h"

#include <optional>

struct Vexo2dBuilderResult {
    /// Why there is no figure; empty when there is one.
    std::string error;
    std::shared_ptr<const SkeletonAsset> skeletonDataAsset;
    /// What it was mixed from.
    AdultCombo adultCombo;
};

/// Makes figures of creatures, for the world as for canvases. Mixer::Builder() is the one of the client.
///
/// Callers may add to a creature's combo, or to what its genes say:
///
///     "body.skin": "2"                     another skin for the body, 1 to 3
///     "horn.stage": "1", "horn.skin": "1"  the same part as it looks in that stage or skin
///     "horn.lv2": "1"                      the same part, grown; its sample stays as it was named
///     "fallback-default": "1"              the part's usual look where there is no such other one
///     "accessory-suit-off": "1"            without the suit that mystic creatures wear
///     "accessory-air": "accessory-air1"    wears an accessory
class Vexo2dBuilder {
public:
    /// What a result says that has no figure.
    static constexpr const char* Failure = "GenerateAsset Failed";

    /// From the content in a folder; none, with the reason logged, when something lacks there.
    static std::optional<Vexo2dBuilder> Load(const std::string& folder);

    /// Genes are hexadecimal digits, after 0x or not. Lengths of the figure are multiplied by `scale`.
    Vexo2dBuilderResult BuildSpineFromGene(const std::string& vexoId, std::string_view genes,
                                           const AdultCombo& meta, float scale) const;
    Vexo2dBuilderResult BuildSpineFromGene(const std::string& vexoId, const VexoBodyStructure& body,
                                           const AdultCombo& meta, float scale) const;
    Vexo2dBuilderResult BuildSpineAdultCombo(AdultCombo combo, int colorVariant, float scale) const;

    const VexoGenesStuff& GetGenesStuff() const { return genes; }

    /// An id as mystic creatures wear it, in the middle of six places.
    static std::string PadId(const std::string& vexoId);

private:
    std::shared_ptr<const SkeletonAsset> CreateAsset(const AdultCombo& combo, int colorVariant,
                                                     float scale) const;

    VexoGenesStuff genes;
    VexoMixerStuff samples;
    SkeletonAtlas atlas;
    std::vector<SkeletonAsset::Page> pages;
};
