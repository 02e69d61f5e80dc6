#pragma once

#include "engine/core/OrderedMap.h"

#include <string>
#include <string_view>

/// A chimera, which is a creature that only the computer plays.
struct ChimeraData {
    int position = 0;
    std::string kind;
    std::string code; ///< "slime-s1"
    /// The name of its figure.
    std::string aliasName;
    std::string description;
    int skillMask = 0;
    int hp = 0;
    int speed = 0;
    int skill = 0;
    int morale = 0;
    float exp = 0;
    int level = 0;

    /// Returns the code of the chimera with this model, such as "slime-s1". `kindId` is ignored, since all
    /// chimeras are slimes.
    static std::string GetChimeraId(int kindId, int modelId);
};

/// All chimeras, read from the content's configuration. Screens find it as Locator<ChimeraDataDictionary>.
class ChimeraDataDictionary {
public:
    /// `table` is the content's text "config-chimeras".
    explicit ChimeraDataDictionary(std::string_view table);

    /// Returns the first chimera for an unknown id, and null if there are no chimeras.
    const ChimeraData* GetById(const std::string& id) const;
    const OrderedMap<std::string, ChimeraData>& GetAll() const { return chimeraDatas; }

private:
    OrderedMap<std::string, ChimeraData> chimeraDatas;
};
