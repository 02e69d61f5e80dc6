#pragma once

#include <string>

/// Which environment the client runs against, and where its servers are. Requests take the address at the
/// moment when they are built, since the remote configuration may bring others.
namespace EnvironmentConfig {

/// "production", "staging", "esport" or "dev". The names of most slices begin with it, so it is final before
/// GameServerAPI comes into being.
inline std::string Profile = "production";
/// Such as "1.0.0.45-linux".
inline std::string VersionCode;

// The game API. All its groups of paths may lie on one server.
inline std::string MatchMakerPrefix;
inline std::string TeamPrefix;
inline std::string RewardPrefix;
inline std::string SeasonPrefix;
inline std::string StatePrefix;
inline std::string StatsPrefix;
inline std::string BattleApiPrefix;
inline std::string TiravoPrefix;
inline std::string SandboxUrl; ///< Where practice battles are asked for.
inline std::string GraphQLPrefix;

// Content
inline std::string RemoteConfigUrl; ///< The folder of the remote configuration files.
inline std::string AppVersionUri;   ///< The maintenance file.
inline std::string LocalizeAdhocPrefix;
inline std::string BattleReplayPrefix;
inline std::string VexoAvatarPrefix; ///< A creature's picture, with its id in the place of "{0}".

// Pages for the browser
inline std::string StorePageUrl;
inline std::string IosUpdateLink;

// Services that are off while they have no key. Keys must never be logged.
inline std::string DataTrackingPrefix;
inline std::string DataTrackingAPIKey;
inline std::string CaptchaAPIKey;
inline std::string CaptchaFallbackAPI;

/// Takes what is still empty from what the client comes with. Happens by itself before the first scene.
void Load();

} // namespace EnvironmentConfig
