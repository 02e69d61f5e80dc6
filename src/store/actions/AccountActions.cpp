#include "store/actions/AccountActions.h"

#include "app/util/JsonUtil.h"
#include "config/EnvironmentConfig.h"
#include "config/Services.h"
#include "engine/data/Date.h"
#include "engine/data/JsonRecord.h"
#include "engine/net/Address.h"
#include "store/GameServerAPI.h"
#include "store/actions/ServerAction.h"
#include "store/actions/StoreActionType.h"
#include "store/actions/StoreActions.h"
#include "store/slices/GameProfilesReducer.h"
#include "store/slices/LoginStateReducer.h"
#include "store/slices/PlayerStatReducer.h"

#include <stdexcept>

namespace StoreActions {

using namespace EnvironmentConfig;
using Type = StoreActionType;

/// Replaces a placeholder of an address, such as "[random]", with the escaped value.
static std::string FillPlaceholder(std::string address, std::string_view placeholder,
                                   const std::string& value) {
    const std::size_t start = address.find(placeholder);
    if (start != address.npos) address.replace(start, placeholder.size(), Address::EscapeQueryPart(value));
    return address;
}

ActionPtr LoginByEmail(const std::string& email, const std::string& password,
                       const std::string& captchaToken) {
    return ServerAction(Type::LoginByEmail, TiravoPrefix + "/public/auth/login")
        .WithoutToken()
        .Post({{"email", email}, {"password", password}})
        .With("captcha-token", captchaToken)
        .Then(Persist<LoginStateReducer>());
}

ActionPtr Verify2FA(const std::string& passCode, const std::string& accessToken) {
    return ServerAction(Type::Verify2FA, TiravoPrefix + "/public/users/me/settings/2fa/verify")
        .WithoutToken()
        .Header("Authorization", "Bearer " + accessToken)
        .Post({{"passCode", passCode}});
}

static ActionPtr LoginAction(Type type, const char* path, const std::string& zemboToken) {
    return ServerAction(type, MatchMakerPrefix + path)
        .WithoutToken()
        .Post({{"zemboToken", zemboToken}})
        .Then(Persist<LoginStateReducer>());
}

ActionPtr LoginByAccountToken(const std::string& zemboToken) {
    return LoginAction(Type::LoginByAccountToken, "/authentication/login-by-zembo-token", zemboToken);
}

ActionPtr LoginByZemboToken(const std::string& zemboToken) {
    return LoginAction(Type::LoginByZemboToken, "/authentication/login-by-id-token", zemboToken);
}

ActionPtr LoginCheckCaptcha() {
    return ServerAction(Type::LoginCheckCaptcha, Services::Get("captchaPrefix") + "/captcha-srv/check")
        .WithoutToken()
        .Post({{"app_key", CaptchaAPIKey}, {"context", "login"}});
}

ActionPtr LoginSubmitCaptcha(const std::string& id, int result) {
    return ServerAction(Type::LoginSubmitCaptcha, Services::Get("captchaPrefix") + "/captcha-srv/submit")
        .WithoutToken()
        .Post({{"app_key", CaptchaAPIKey}, {"id", id}, {"result", result}});
}

ActionPtr SubmitCaptchaFallback(const std::string& clientId, int result) {
    std::string address = FillPlaceholder(CaptchaFallbackAPI, "[client_id]", clientId);
    address = FillPlaceholder(address, "[result]", std::to_string(result));
    return ServerAction(Type::SubmitCaptchaFallback, address).WithoutToken();
}

ActionPtr GetRemoteConfig(const std::string& url) {
    return ServerAction(Type::GetRemoteConfig, url).WithoutToken();
}

ActionPtr GetGameVersion() {
    // A different address each time, so that no cache in between answers the request.
    const std::string now = std::to_string(Date::Now().milliseconds);
    const std::string address = FillPlaceholder(AppVersionUri, "[random]", now);
    return ServerAction(Type::GetGameVersion, address).WithoutToken();
}

ActionPtr GetPlayerStats() {
    return ServerAction(Type::GetPlayerStats, MatchMakerPrefix + "/players/me/stats")
        .Then(Persist<PlayerStatReducer>());
}

ActionPtr Upgrade2Web3() {
    return ServerAction(Type::Upgrade2Web3, TeamPrefix + "/profile/upgrade-to-web3")
        .Post()
        .PlainSuccessSuffices()
        .Then(Persist<PlayerStatReducer>());
}

static ActionPtr ProfilesAction(const Address::Pairs& query) {
    return ServerAction(Type::GetGameProfiles, StatePrefix + "/players/profile?" + Address::Query(query))
        .Then(Persist<GameProfilesReducer>());
}

ActionPtr GetGameProfiles(const std::vector<std::string>& clientIds) {
    Address::Pairs query;
    for (const std::string& id : clientIds) {
        if (id.size() > 40) query.emplace_back("clientIDs", id);
    }
    return ProfilesAction(query);
}

ActionPtr GetGameProfileByAddress(const std::string& address) {
    return ProfilesAction({{"address", address}});
}

ActionPtr UpdateGameProfile(ProfileChoice choice) {
    constexpr const char* defaultBanner = "beast";
    if (choice.banner == "custom") choice.banner = defaultBanner;
    return ServerAction(Type::UpdateGameProfile, StatePrefix + "/profile")
        .Post(JsonRecord::ToJson(choice, {.enumNames = true, .converters = JsonUtil::EmptyTextsAsNull()}))
        .PlainSuccessSuffices()
        .With("choice", choice)
        .Then(Persist<GameProfilesReducer>());
}

ActionPtr UpdateMyGameProfile(const ProfileChange& change) {
    const auto mine = GameServerAPI::Store()->GetMyProfile();
    if (!mine) throw std::logic_error("the player's profile hasn't been loaded");
    ProfileChoice choice = *mine;
    if (change.name) choice.name = *change.name;
    if (change.favouriteVexo) choice.favouriteVexo = change.favouriteVexo;
    if (change.banner) choice.SetBanner(*change.banner);
    if (change.usingReferral) choice.usingReferral = *change.usingReferral;
    if (change.selectedAchievement) choice.selectedAchievement = *change.selectedAchievement;
    return UpdateGameProfile(choice);
}

ActionPtr RemoveCreatorCode() {
    return UpdateMyGameProfile({.usingReferral = ""});
}

} // namespace StoreActions
