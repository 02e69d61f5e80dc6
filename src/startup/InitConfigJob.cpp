/*
 * Moves tables from the content packs into DataHub and builds the objects that other code finds
 * through Locator. Needed tables are replaced by an empty text with a warning when missing, while
 * optional ones are passed on as they are found, possibly null. The order matters in one place:
 * the part states are read back from DataHub, so they must have been inserted before.
 */
#include "startup/InitConfigJob.h"

#include "app/Main.h"
#include "app/constants/ContentConfigKeys.h"
#include "app/constants/GameConstants.h"
#include "app/kit/Locator.h"
#include "content/DataHub.h"
#include "content/packs/DynamicConfigManager.h"
#include "engine/data/Json.h"
#include "models/battle/MorvaleCampaignData.h"
#include "models/creatures/ChimeraData.h"
#include "models/creatures/PartsData.h"

using namespace ContentConfigKeys::Tags;

/// Null if the content has no such table.
static std::shared_ptr<DataHub::Text> FindTable(const std::string& key) {
    // The key is the path below this folder, so the tags and the literal "whitelist" both name a
    // table in it.
    return DynamicConfigManager::GetFileData("vexo-vintrel/general/" + key);
}

/// For tables that the game needs: logs a warning and returns an empty text if the table is missing.
static std::shared_ptr<DataHub::Text> GetRequiredTable(const std::string& key) {
    const auto text = FindTable(key);
    if (!text) Log::Warning("The content has no table {}", key);
    // The result is not null, which is why callers dereference it without a check.
    return text ? text : std::make_shared<DataHub::Text>();
}

void InitConfigJob::Execute() {
    constexpr bool isPrimary = true;
    for (const char* key : {AbilitiesVexoTimelineTag, AbilitiesSlimeTimelineTag, CardSlimeAbilitiesTag,
                            CardVexoAbilitiesTag, ConfigMockTowerBanners})
        DataHub::Insert(key, GetRequiredTable(key), isPrimary);
    // Optional tables
    for (const char* key :
         {BattleEffectsSheetsTag, BattleEffectsTag, BattleSoundsTag, PartStateTag, ConfigBanners})
        DataHub::Insert(key, FindTable(key), isPrimary);
    // An optional table: without it, PartsData::Load isn't called.
    if (const auto parts = DataHub::Get<DataHub::Text>(PartStateTag)) PartsData::Load(*parts);
    // If the table is missing, the dictionary is built from an empty text, so Locator still gets
    // an object.
    Locator<ChimeraDataDictionary>::Set(
        std::make_shared<ChimeraDataDictionary>(*GetRequiredTable(ConfigChimerasTag)));
    Locator<MorvaleCampaignData>::Set(MorvaleCampaignData::ReadPackaged());

    // Cleared first, because the loop only appends: a second run would otherwise list each id
    // twice.
    GameConstants::ModeratorIds.clear();
    const Json whitelist = Json::Parse(*GetRequiredTable("whitelist"));
    for (const Json& address : whitelist["items"].Items())
        GameConstants::ModeratorIds.push_back(address.Text());
    Main::Log("InitConfigJob");
}
