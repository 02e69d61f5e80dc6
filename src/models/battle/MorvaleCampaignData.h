#pragma once

#include "models/ResponseData.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

class Json;

/// A chimera that waits in a scene.
struct CampaignMemberData {
    int objectId = 0;
    /// Its kind times 256, plus its model. ChimeraData::GetChimeraId makes a name of these.
    int chimeraType = 0;
    int position = 0;
    int level = 0;
    std::int64_t skillMask = 0;
};

/// One battle of a stage.
struct CampaignSceneData {
    int id = 0;
    std::string name;
    int rate = 0;
    int index = 0;
    std::vector<CampaignMemberData> chimeraMembers;
};

struct CampaignStageData {
    int id = 0;
    std::string name;
    std::string code;
    int index = 0;
    std::vector<CampaignSceneData> scenes;
};

struct CampaignWorldData {
    int id = 0;
    std::string name;
    std::string code;
    std::int64_t updatedAt = 0;
    std::int64_t createdAt = 0;
    std::vector<CampaignStageData> stages;
};

/// The adventure: worlds of stages of scenes, each in its order. The server's comes as a slice, and the
/// client's own table as Locator<MorvaleCampaignData>.
class MorvaleCampaignData : public ResponseData {
public:
    std::string_view GetName() const override { return "MorvaleCampaignData"; }

    std::vector<CampaignWorldData> entries;

    /// None without worlds.
    static std::shared_ptr<MorvaleCampaignData> FromJson(const Json& table);
    /// What the client comes with. AppFlags::ActivePvEDev adds the worlds that are still being made.
    static std::shared_ptr<MorvaleCampaignData> ReadPackaged();

    // None when there is none.
    const CampaignWorldData* GetWorld(int index) const;
    const CampaignStageData* FindStageById(int stageId) const;
    /// When the newest of the worlds was changed.
    std::int64_t GetLastestVersion() const;
};

/// The stars that the player has won.
class MorvaleBestScoreData : public ResponseData {
public:
    struct Entry {
        int worldId = 0;
        int stageId = 0;
        int starPoint = 0;
    };

    std::string_view GetName() const override { return "MorvaleBestScoreData"; }

    std::vector<Entry> entries;

    /// None without entries.
    static std::shared_ptr<MorvaleBestScoreData> FromJson(const Json& answer);
    int GetScore(int worldId, int stageId) const;
};
