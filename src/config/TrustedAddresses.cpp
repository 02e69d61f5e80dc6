/*
 * Keeps tokens from going to unknown servers by comparing the origin of a target with two sources.
 * Configured prefixes are read again on each check, so a changed setting counts at once. Battle
 * servers come from a list that AddBattleServer extends and nothing here shortens. A battle server
 * can't vouch for another, because the source has to match a configured prefix.
 */
#include "config/TrustedAddresses.h"

#include "config/EnvironmentConfig.h"
#include "config/Services.h"
#include "engine/net/Address.h"

#include <algorithm>
#include <vector>

namespace TrustedAddresses {

namespace {

std::vector<Address> battleServers;

bool IsSafe(const std::optional<Address>& address) {
    return address && (address->IsTls() || address->IsLoopback());
}

bool IsConfigured(const Address& address) {
    const std::string gateway = Services::Get("gatewayRootURL");
    const std::string brackets = Services::Get("bracketPrefix");
    const std::string sandbox = Services::Get("sandboxBattleServer");
    using namespace EnvironmentConfig;
    const std::string* const configured[] = {
        &MatchMakerPrefix, &TeamPrefix,         &RewardPrefix,    &SeasonPrefix, &StatePrefix, &StatsPrefix,
        &TiravoPrefix,     &DataTrackingPrefix, &BattleApiPrefix, &SandboxUrl,   &gateway,     &brackets,
        &sandbox};
    return std::ranges::any_of(configured, [&](const std::string* prefix) {
        // A prefix that doesn't parse matches nothing, and the search goes on with the next one.
        const auto known = Address::Parse(*prefix);
        return known && known->IsSameOrigin(address);
    });
}

bool IsBattleServer(const Address& address) {
    return std::ranges::any_of(battleServers,
                               [&](const Address& known) { return known.IsSameOrigin(address); });
}

} // namespace

bool IsSafe(std::string_view address) {
    return IsSafe(Address::Parse(address));
}

bool MayReceiveTokens(std::string_view address) {
    const auto target = Address::Parse(address);
    // IsSafe comes first because it also rejects an address that didn't parse, which must not be
    // dereferenced.
    return IsSafe(target) && (IsConfigured(*target) || IsBattleServer(*target));
}

void AddBattleServer(std::string_view address, std::string_view namedBy) {
    const auto server = Address::Parse(address);
    const auto source = Address::Parse(namedBy);
    const bool isTrusted = IsSafe(server) && IsSafe(source) && IsConfigured(*source);
    // Compares origins, so two addresses on the same server give one entry.
    if (isTrusted && !IsBattleServer(*server)) battleServers.push_back(*server);
}

} // namespace TrustedAddresses
