#include "store/config/CommonConfig.h"

#include "app/constants/Services.h"
#include "engine/core/Reflect.h"
#include "store/config/EnvironmentConfig.h"

REFLECT(CommonConfig) {
    FIELDS(urlDeeplinkProd, urlDeeplinkDev, quest, battlePass, dispatchNoWait, maxArtifactLevel,
           artifactRechargable, profileTimeout, findSimilarMyVexos, sseSyncState, syncEquipmentWhenSyncVexos,
           cardLevelSelectable);
}

CommonConfig::CommonConfig()
    : urlDeeplinkProd(Services::Get("deeplinkUrl"))
    , urlDeeplinkDev(urlDeeplinkProd) {}

const std::string& CommonConfig::ByEnvironment() const {
    return EnvironmentConfig::Profile == "dev" ? urlDeeplinkDev : urlDeeplinkProd;
}
