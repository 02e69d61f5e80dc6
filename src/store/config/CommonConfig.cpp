/*
 * Registers the shared settings and gives both deep link prefixes the same service address, so
 * ByEnvironment's choice matters only once the configuration has changed one of them.
 */
#include "store/config/CommonConfig.h"

#include "config/EnvironmentConfig.h"
#include "config/Services.h"
#include "engine/core/Reflect.h"

REFLECT(CommonConfig) {
    FIELDS(urlDeeplinkProd, urlDeeplinkDev, quest, battlePass, dispatchNoWait, maxArtifactLevel,
           artifactRechargable, profileTimeout, findSimilarMyVexos, sseSyncState, syncEquipmentWhenSyncVexos,
           cardLevelSelectable);
}

// The second prefix copies the first, which therefore has to be declared before it.
CommonConfig::CommonConfig()
    : urlDeeplinkProd(Services::Get("deeplinkUrl"))
    , urlDeeplinkDev(urlDeeplinkProd) {}

const std::string& CommonConfig::ByEnvironment() const {
    return EnvironmentConfig::Profile == "dev" ? urlDeeplinkDev : urlDeeplinkProd;
}
