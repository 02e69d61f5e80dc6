#pragma once

#include "engine/core/Object.h"
#include "engine/core/OrderedMap.h"
#include "models/creatures/VexoBodyStructure.h"

#include <string>
#include <string_view>
#include <vector>

/// What a creature is mixed from: the sample of each part, such as "horn": "beast-04", that of the "body",
/// and the "body-class". Callers may add more; see Vexo2dBuilder.
using AdultCombo = OrderedMap<std::string, std::string>;

/// A sample of a body, and the genes that select it. -1 matches any value.
struct VexoBodySample {
    int skin = 0;
    int bodyValue = 0;
    int mysticValue = 0;
    std::string bodyName;
};

/// A part that genes can select, and its sample for each skin. If a skin has no sample, the first
/// one is used.
struct VexoPartSample {
    std::string className;
    std::string partType;
    int partValue = 0;
    std::vector<std::string> skins;
    std::vector<std::string> skinsLv2; ///< of the evolved part
};

/// The genes that select a set of colours. Its index in the list is its row in the palette.
struct VexoSkinColor {
    std::string className; ///< "any" matches all classes
    int skin = 0;
    int colorValue = 0;         ///< -1 matches any value
    std::string partColorShift; ///< a binary digit for each kind of part: 1 for the second pair of colours
};

/// Finds the samples and colours that genes select.
class VexoGenesStuff {
public:
    /// Returns false if the text isn't a valid table.
    bool Load(std::string_view json);

    /// Returns the samples that these genes select. The text is empty for parts without a sample.
    AdultCombo GetAdultCombo(const VexoBodyStructure& body) const;
    int GetVexoColorVariant(int primaryValue, int bodySkin, std::string_view bodyClass) const;
    /// VexoSkinColor::partColorShift as a number; 0 for an unknown variant.
    int GetVexoColorPartShift(int variant) const;

    /// The sample of the same part in another `stage` (0 or 1) or `skin`; -1 keeps the current one. If there
    /// is no such sample, returns an empty text or, with `fallbackDefault`, the first sample of that stage.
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
