#pragma once

#include <string>

/// The environment in which the client runs, and the addresses of its servers. Read an address only when you
/// build a request, since the remote config may change it at any time.
namespace EnvironmentConfig {

/// "production", "staging", "esport" or "dev". It mustn't change any more once GameServerAPI is created,
/// because the names under which most slices are stored start with it.
inline std::string Profile = "production";
/// Such as "1.0.0.45-linux".
inline std::string VersionCode;

// The game API. All of these may lead to the same server.
inline std::string MatchMakerPrefix;
inline std::string TeamPrefix;
inline std::string RewardPrefix;
inline std::string SeasonPrefix;
inline std::string StatePrefix;
inline std::string StatsPrefix;
inline std::string BattleApiPrefix;
inline std::string TiravoPrefix;
inline std::string SandboxUrl; ///< for requesting practice battles
inline std::string GraphQLPrefix;

// Content
inline std::string RemoteConfigUrl; ///< the folder of the remote config files
inline std::string AppVersionUri;   ///< the file that announces maintenance
inline std::string LocalizeAdhocPrefix;
inline std::string BattleReplayPrefix;
inline std::string VexoAvatarPrefix; ///< a creature's picture; "{0}" stands for the creature's id

// Pages for the browser
inline std::string StorePageUrl;
inline std::string IosUpdateLink;

// Services that are disabled if they have no key. Never log the keys.
inline std::string DataTrackingPrefix;
inline std::string DataTrackingAPIKey;
inline std::string CaptchaAPIKey;
inline std::string CaptchaFallbackAPI;

/// Fills in the addresses and keys that are still empty, using services.json. Runs by itself before
/// the first scene.
void Load();

} // namespace EnvironmentConfig
