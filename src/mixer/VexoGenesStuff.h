#pragma once

#include "engine/core/Object.h"
#include "engine/core/OrderedMap.h"
#include "models/creatures/VexoBodyStructure.h"

#include <string>
#include <string_view>
#include <vector>

/// What a creature is mixed from. The sample of each part by its name, such as "horn": "beast-04", the one of
/// the "body" and its "body-class"; besides, whatever a caller wants to change (see Vexo2dBuilder).
using AdultCombo = OrderedMap<std::string, std::string>;

/// A body, and the genes that have it. -1 stands for any value.
struct VexoBodySample {
    int skin = 0;
    int bodyValue = 0;
    int mysticValue = 0;
    std::string bodyName;
};

/// A part that genes can name, and its samples by the part's skin; the first one stands for those it lacks.
struct VexoPartSample {
    std::string className;
    std::string partType;
    int partValue = 0;
    std::vector<std::string> skins;
    std::vector<std::string> skinsLv2; ///< of a grown part
};

/// The genes that have a coat. Its row here is that of the colours in the palette.
struct VexoSkinColor {
    std::string className; ///< "any" for all
    int skin = 0;
    int colorValue = 0;         ///< -1 for any
    std::string partColorShift; ///< a binary digit for each kind of samples: 1 for the second pair of colours
};

/// Tells which samples and colours genes mean.
class VexoGenesStuff {
public:
    /// False when the text is none of its tables.
    bool Load(std::string_view json);

    /// Parts that no sample is for are left empty.
    AdultCombo GetAdultCombo(const VexoBodyStructure& body) const;
    int GetVexoColorVariant(int primaryValue, int bodySkin, std::string_view bodyClass) const;
    /// The digits of VexoSkinColor as a number.
    int GetVexoColorPartShift(int variant) const;

    /// The sample of the same part in another stage (0 or 1) or skin; -1 keeps that of the sample. Where
    /// there is none, the part's first one when `fallbackDefault`, else nothing.
    std::string OverridePartSample(std::string_view partType, const std::string& sampleName, int stage,
                                   int skin, bool fallbackDefault) const;

private:
    friend Reflection;

    std::string GetBodySample(int bodyValue, int bodySkin, bool isMystic) const;
    std::string GetPartSample(VexoPartType type, const VexoPartStructure& part) const;

    std::vector<VexoSkinColor> colors;
    std::vector<VexoBodySample> bodies;
    std::vector<VexoPartSample> parts;
};
