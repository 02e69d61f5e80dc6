/*
 * Fills the empty addresses and keys in two steps: first from the services file by name, then the
 * remaining game API prefixes from the match maker's. Whatever has a value beforehand is kept, so
 * a second call changes only what is still empty.
 */
#include "config/EnvironmentConfig.h"

#include "config/Services.h"
#include "engine/core/Scenes.h"

namespace EnvironmentConfig {

// Constructing this object at program start registers Load; nothing else needs to refer to it.
static const Scenes::StartHook load(Scenes::StartHook::BeforeFirstScene, &Load);

void Load() {
    // `IosUpdateLink` is the store page, too.
    const std::pair<std::string&, const char*> fields[] = {{MatchMakerPrefix, "matchMakerPrefix"},
                                                           {BattleApiPrefix, "battleApiPrefix"},
                                                           {TiravoPrefix, "tiravoPrefix"},
                                                           {SandboxUrl, "sandboxUrl"},
                                                           {GraphQLPrefix, "graphQLPrefix"},
                                                           {RemoteConfigUrl, "remoteConfigUrl"},
                                                           {AppVersionUri, "appVersionUri"},
                                                           {BattleReplayPrefix, "battleReplayPrefix"},
                                                           {VexoAvatarPrefix, "vexoAvatarPrefix"},
                                                           {StorePageUrl, "storePageUrl"},
                                                           {IosUpdateLink, "storePageUrl"},
                                                           {DataTrackingPrefix, "dataTrackingPrefix"},
                                                           {DataTrackingAPIKey, "dataTrackingAPIKey"},
                                                           {CaptchaAPIKey, "captchaAPIKey"}};
    // Each pair holds a reference, so assigning to the field writes to the global variable even
    // though the pair is const.
    for (const auto& [field, name] : fields) {
        // A field that is already set skips the lookup, and with it the error that a missing entry
        // would log.
        if (field.empty()) field = Services::Get(name);
    }
    // Must follow the loop above, which may be what fills MatchMakerPrefix; earlier, these could
    // be given an empty text.
    for (std::string* prefix : {&TeamPrefix, &RewardPrefix, &SeasonPrefix, &StatePrefix, &StatsPrefix}) {
        if (prefix->empty()) *prefix = MatchMakerPrefix;
    }
}

} // namespace EnvironmentConfig
