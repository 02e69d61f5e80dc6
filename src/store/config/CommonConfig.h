#pragma once

#include <string>

/// What is switched on, and what many screens share.
struct CommonConfig {
    std::string urlDeeplinkProd;
    std::string urlDeeplinkDev;
    bool quest = true;
    bool battlePass = true;
    /// Store actions run beside one another rather than through the queue.
    bool dispatchNoWait = true;
    int maxArtifactLevel = 4;
    bool artifactRechargable = false;
    /// Seconds after which a player's public profile is fetched anew.
    int profileTimeout = 86400;
    bool findSimilarMyVexos = false;
    bool sseSyncState = false;
    bool syncEquipmentWhenSyncVexos = false;
    bool cardLevelSelectable = false;

    CommonConfig();
    /// The web page that forwards links into the app: how such a link begins in this environment.
    const std::string& ByEnvironment() const;
};
