/*
 * Loads the adventure's worlds and the player's stars from JSON, and looks things up in them. Both
 * FromJson methods use ReadList for the list itself. ReadPackaged sends each installed file
 * through MorvaleCampaignData::FromJson and joins the results, so installed and received worlds
 * have their stages and scenes sorted alike. The pointers that GetWorld and FindStageById return
 * point into `entries`, so they are valid only as long as the object lives and its lists don't
 * change.
 */
#include "models/battle/MorvaleCampaignData.h"

#include "app/util/JsonUtil.h"
#include "config/AppFlags.h"
#include "engine/core/Log.h"
#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"

#include <algorithm>

REFLECT(CampaignMemberData) {
    FIELD(objectId).Key("id");
    FIELD(chimeraType).Key("chimera_type");
    FIELDS(position, level);
    FIELD(skillMask).Key("skill_mask");
}
REFLECT(CampaignSceneData) {
    FIELDS(id, name, rate, index);
    FIELD(chimeraMembers).Key("chimera_members");
}
REFLECT(CampaignStageData) {
    FIELDS(id, name, code, index, scenes);
}
REFLECT(CampaignWorldData) {
    FIELDS(id, name, code, stages);
    FIELD(updatedAt).Key("updated_at");
    FIELD(createdAt).Key("created_at");
}
REFLECT(MorvaleCampaignData) {
    FIELDS(entries);
}
REFLECT(MorvaleBestScoreData::Entry) {
    FIELD(worldId).Key("worldID");
    FIELD(stageId).Key("stageID");
    FIELD(starPoint);
}
REFLECT(MorvaleBestScoreData) {
    FIELDS(entries);
}

/// Null if the list is empty or can't be read.
template <class Data>
static std::shared_ptr<Data> ReadList(const Json& items) {
    const auto data = std::make_shared<Data>();
    const bool isRead = JsonRecord::Fill(data->entries, items, JsonUtil::GameJsonConverters);
    // Because an empty list gives null too, a caller that gets an object can count on at least one
    // entry.
    return isRead && !data->entries.empty() ? data : nullptr;
}

std::shared_ptr<MorvaleCampaignData> MorvaleCampaignData::FromJson(const Json& table) {
    const auto data = ReadList<MorvaleCampaignData>(table["items"]);
    if (!data) return nullptr;
    for (CampaignWorldData& world : data->entries) {
        // Stages and scenes are put in order by their index, but the worlds keep the order of the
        // list, which GetWorld relies on.
        std::ranges::stable_sort(world.stages, {}, &CampaignStageData::index);
        for (CampaignStageData& stage : world.stages)
            std::ranges::stable_sort(stage.scenes, {}, &CampaignSceneData::index);
    }
    return data;
}

std::shared_ptr<MorvaleCampaignData> MorvaleCampaignData::ReadPackaged() {
    std::vector<std::string> files = {"configs/worlds/live_worlds.json"};
    // The worlds in development come last, so the live ones have the same index in GetWorld with
    // or without the flag.
    if (AppFlags::ActivePvEDev) files.emplace_back("configs/worlds/dev_worlds.json");
    const auto all = std::make_shared<MorvaleCampaignData>();
    for (const std::string& file : files) {
        // A file that yields no worlds is logged and skipped. The result is therefore never null,
        // but it may be empty.
        const auto worlds = FromJson(Json::Parse(Resources::Read(file).value_or("")));
        if (worlds) {
            std::ranges::move(worlds->entries, std::back_inserter(all->entries));
        } else {
            Log::Error("Can't read the adventure's worlds from {}", file);
        }
    }
    return all;
}

const CampaignWorldData* MorvaleCampaignData::GetWorld(int index) const {
    // `index` is the place in `entries`, not the world's id. Negative numbers have to be ruled out
    // before the cast, which would make -1 a huge index.
    return index >= 0 && index < std::ssize(entries) ? &entries[static_cast<std::size_t>(index)] : nullptr;
}

const CampaignStageData* MorvaleCampaignData::FindStageById(int stageId) const {
    for (const CampaignWorldData& world : entries) {
        const auto found = std::ranges::find(world.stages, stageId, &CampaignStageData::id);
        // If two worlds contain the same stage id, the earlier world wins.
        if (found != world.stages.end()) return &*found;
    }
    return nullptr;
}

std::int64_t MorvaleCampaignData::GetLastestVersion() const {
    // Stays 0 if there are no worlds.
    std::int64_t newest = 0;
    for (const CampaignWorldData& world : entries) newest = std::max(newest, world.updatedAt);
    return newest;
}

std::shared_ptr<MorvaleBestScoreData> MorvaleBestScoreData::FromJson(const Json& answer) {
    return ReadList<MorvaleBestScoreData>(answer["_items"]);
}

int MorvaleBestScoreData::GetScore(int worldId, int stageId) const {
    // Both ids have to match. A stage without an entry gives 0, just like an entry with no stars.
    const auto found = std::ranges::find_if(
        entries, [&](const Entry& one) { return one.worldId == worldId && one.stageId == stageId; });
    return found == entries.end() ? 0 : found->starPoint;
}
