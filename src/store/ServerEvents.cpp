#include "store/ServerEvents.h"

#include "config/EnvironmentConfig.h"
#include "config/TrustedAddresses.h"
#include "engine/core/Reflect.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"

REFLECT(ServerEvents, Component) {}

void ServerEvents::Connect() {
    const std::string address = EnvironmentConfig::MatchMakerPrefix + "/sse";
    WebHeaders headers;
    if (TrustedAddresses::MayReceiveTokens(address))
        headers.Set("Authorization", "Bearer " + GameServerAPI::Store()->GetLoginData()->gameToken);
    stream.Connect(address, std::move(headers));
}
