#pragma once

#include "engine/core/Object.h"
#include "engine/data/Json.h"
#include "models/ResponseData.h"
#include "store/config/RemoteConfigRoot.h"

#include <memory>
#include <string>

/// The remote configuration file: versions, addresses, numbers that replace built-in ones, links to the
/// content, and the settings of all features. Missing texts are empty, missing numbers are 0, and missing
/// switches are off.
class RemoteConfigState : public ResponseData {
public:
    /// Null if the file is invalid. Drops unsafe addresses of servers that get tokens, and of other
    /// configurations.
    static std::shared_ptr<const RemoteConfigState> Read(const Json& file);

    std::string_view GetName() const override { return "RemoteConfigData"; }

    /// The settings of all features. Most code reads them through RemoteConfigRoot::Current().
    ::RemoteConfigRoot config;

    /// "sver", "latestVersion" and "compatibleVersion" for each platform
    Json appVersion;
    /// The addresses of the content packs, by name.
    const Json& GetDlcLinks() const;

    // The game's API. Paths without a server of their own use the matchmaker's.
    const std::string& MatchMakerPrefix() const { return endpoints["matchMakerPrefix"].Text(); }
    const std::string& StatePrefix() const { return GamePrefix("statePrefix"); }
    const std::string& TeamPrefix() const { return GamePrefix("teamPrefix"); }
    const std::string& RewardPrefix() const { return GamePrefix("rewardPrefix"); }
    const std::string& SeasonPrefix() const { return GamePrefix("seasonPrefix"); }
    const std::string& StatsPrefix() const { return GamePrefix("statsPrefix"); }

    // Other services and pages
    std::string SandboxUrl() const { return EndpointOrDefault("sandboxUrl"); }
    std::string ZemboIdUrl() const { return EndpointOrDefault("zemboIdUrl"); }
    std::string StoreRoot() const { return EndpointOrDefault("storeRoot"); }
    const std::string& VantuIdRecommendUrl() const { return endpoints["vantuIdRecommendUrl"].Text(); }
    const std::string& AppVersionUri() const { return endpoints["appVersionUri"].Text(); }
    const std::string& GraphQLPrefix() const { return endpoints["graphQLPrefix"].Text(); }
    const std::string& LocalizePrefix() const { return endpoints["localizePrefix"].Text(); }
    const std::string& TiravoPrefix() const { return endpoints["tiravoPrefix"].Text(); }
    const std::string& StorePageUrl() const { return endpoints["storePageUrl"].Text(); }
    const std::string& VexoAvatarPrefix() const { return endpoints["vexoAvatarPrefix"].Text(); }
    const std::string& BattleReplayPrefix() const { return endpoints["battleReplayPrefix"].Text(); }
    const std::string& DataTrackingPrefix() const { return endpoints["dataTrackingPrefix"].Text(); }
    const std::string& DataTrackingAPIKey() const { return endpoints["dataTrackingAPIKey"].Text(); }
    /// The folder with pictures and layouts that belong to the remote configuration.
    const std::string& RemoteConfigRootUrl() const { return endpoints["remoteConfigRoot"].Text(); }
    /// The address from which the environment `ProfileName` loads its configuration, from the next start on.
    const std::string& OverrideRemoteConfigUrl() const { return endpoints["overrideRemoteConfigUrl"].Text(); }
    const std::string& ProfileName() const { return overrideFields["profileName"].Text(); }

    // These override GameConstants.
    int ComboCardLimit() const { return Number("comboCardLimit"); }
    int HandCardMax() const { return Number("handCardMax"); }
    int PvpSurrenderRound() const { return Number("pvpSurrenderRound"); }
    int MaxTeams() const { return Number("maxTeams"); }
    int MaxFavoriteFriends() const { return Number("maxFavoriteFriends"); }
    int MaxColiseumSessionPerDay() const { return Number("maxColiseumSessionPerDay"); }
    int MaxGxpCap() const { return Number("maxGxpCap"); }

    int DuviTopViewIdx() const { return Number("duviTopViewIdx"); }
    int DuviTopBuyIdx() const { return Number("duviTopBuyIdx"); }
    bool DisableClaimToken() const { return Switch("disableClaimToken"); }
    bool DisableCustomBG() const { return Switch("disableCustomBG"); }
    bool DisableDuviMorning() const { return Switch("disableDuviMorning"); }
    bool ActiveEnergyCounter() const { return Switch("activeEnergyCounter"); }

    const std::string& CustomLayoutId() const { return customLayouts["idLayout"].Text(); }
    /// Empty if no layouts are configured.
    std::string CustomLayoutsUrl() const;

private:
    friend Reflection;

    const std::string& GamePrefix(const char* name) const;
    /// The configured address, or else the built-in one with the same name.
    std::string EndpointOrDefault(const char* name) const;
    int Number(const char* name) const;
    bool Switch(const char* name) const;
    void DropUnsafeEndpoints();

    Json overrideFields;
    Json endpoints;
    Json dlcLinks;
    Json dlcLinksTak;
    Json customLayouts;
};
