#include "config/TrustedAddresses.h"

#include "config/EnvironmentConfig.h"
#include "config/Services.h"
#include "engine/net/Address.h"

#include <algorithm>

namespace TrustedAddresses {

bool MayReceiveTokens(std::string_view address) {
    const auto target = Address::Parse(address);
    if (!target || !(target->IsTls() || target->IsLoopback())) return false;

    static const std::string gateway = Services::Get("gatewayRootURL"),
                             brackets = Services::Get("bracketPrefix");
    using namespace EnvironmentConfig;
    const std::string* const configured[] = {
        &MatchMakerPrefix, &TeamPrefix,         &RewardPrefix,    &SeasonPrefix, &StatePrefix, &StatsPrefix,
        &TiravoPrefix,     &DataTrackingPrefix, &BattleApiPrefix, &gateway,      &brackets};
    return std::ranges::any_of(configured, [&](const std::string* prefix) {
        const auto known = Address::Parse(*prefix);
        return known && known->IsSameOrigin(*target);
    });
}

} // namespace TrustedAddresses
