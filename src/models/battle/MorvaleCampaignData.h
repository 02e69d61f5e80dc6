#pragma once

#include "models/ResponseData.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

class Json;

/// A chimera that the player has to fight in a scene.
struct CampaignMemberData {
    int objectId = 0;
    /// Its kind times 256, plus its model. ChimeraData::GetChimeraId returns the id for these.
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

/// The adventure. It has worlds, which consist of stages, which consist of scenes, all in order. The server's
/// version is a slice; the one that is installed with the client is Locator<MorvaleCampaignData>.
class MorvaleCampaignData : public ResponseData {
public:
    std::string_view GetName() const override { return "MorvaleCampaignData"; }

    std::vector<CampaignWorldData> entries;

    /// Null if there are no worlds.
    static std::shared_ptr<MorvaleCampaignData> FromJson(const Json& table);
    /// Reads the installed version. AppFlags::ActivePvEDev adds worlds that are still in development.
    static std::shared_ptr<MorvaleCampaignData> ReadPackaged();

    // Null if there is no such world or stage.
    const CampaignWorldData* GetWorld(int index) const;
    const CampaignStageData* FindStageById(int stageId) const;
    /// When any of the worlds was last changed.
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

    /// Null if there are no entries.
    static std::shared_ptr<MorvaleBestScoreData> FromJson(const Json& answer);
    int GetScore(int worldId, int stageId) const;
};
