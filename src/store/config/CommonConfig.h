#pragma once

#include <string>

/// Feature switches and settings that many screens share
struct CommonConfig {
    std::string urlDeeplinkProd;
    std::string urlDeeplinkDev;
    bool quest = true;
    bool battlePass = true;
    /// Dispatches store actions at once, alongside others, instead of through the queue.
    bool dispatchNoWait = true;
    int maxArtifactLevel = 4;
    bool artifactRechargable = false;
    /// Seconds until a player's public profile is loaded again
    int profileTimeout = 86400;
    bool findSimilarMyVexos = false;
    bool sseSyncState = false;
    bool syncEquipmentWhenSyncVexos = false;
    bool cardLevelSelectable = false;

    CommonConfig();
    /// The prefix of deep links in this environment: a web page that forwards them to the app.
    const std::string& ByEnvironment() const;
};
