#pragma once

#include "engine/core/OrderedMap.h"

#include <string>
#include <string_view>

/// One of the creatures that only the computer plays.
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

    /// The code of a chimera that is known by a number: its kind is the number divided by 256, its model the
    /// rest.
    static std::string GetChimeraId(int kindId, int modelId);
};

/// All chimeras. The configuration's table makes it; screens find it as Locator<ChimeraDataDictionary>.
class ChimeraDataDictionary {
public:
    /// The text "config-chimeras".
    explicit ChimeraDataDictionary(std::string_view table);

    /// The first one for an unknown id; none in an empty table.
    const ChimeraData* GetById(const std::string& id) const;
    const OrderedMap<std::string, ChimeraData>& GetAll() const { return chimeraDatas; }

private:
    OrderedMap<std::string, ChimeraData> chimeraDatas;
};
