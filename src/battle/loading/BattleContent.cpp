#include "battle/loading/BattleContent.h"

#include "battle/net/CardBattleStage.h"
#include "config/AssetGroups.h"
#include "engine/core/Resources.h"

#include <fmt/format.h>

#include <algorithm>
#include <iterator>

/// Lists the files in `folder` whose names end with `ending`, which is cut off.
static std::vector<std::string> List(std::string_view folder, std::string_view ending) {
    std::vector<std::string> found;
    for (std::string& file : Resources::List(folder)) {
        if (!file.ends_with(ending)) continue;
        file.resize(file.size() - ending.size());
        found.push_back(std::move(file));
    }
    return found;
}

BattleContent::BattleContent(const CardBattleStage& stage)
    // One layout for each sprite sheet of effects: loading it loads the sheet.
    : layouts{"effects/vanish", "SkillEffects2/default", "BuffEffects/heal"} {
    const bool isPvE = stage.GetStage() == GameStage::Stage::ChimeraBattle;
    const std::vector<const char*> musics =
        isPvE ? std::vector{"pvebattletheme", "pvebattlebosstheme"} : std::vector{"battletheme"};
    for (const char* music : musics)
        addresses.push_back(fmt::format("addressable://{}/{}", AssetGroups::Musics, music));
    constexpr std::size_t folderLength = std::string_view("sounds/").size();
    for (const std::string& file : List("sounds/battle", ".ogg")) sounds.push_back(file.substr(folderLength));
}
