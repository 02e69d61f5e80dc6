#pragma once

#include "store/StoreAction.h"

#include <optional>
#include <string>
#include <vector>

struct ProfileChoice;

/// What a player changes of the own profile.
struct ProfileChange {
    std::optional<std::string> name;
    std::optional<int> favouriteVexo;
    std::optional<std::string> banner;
    std::optional<std::string> usingReferral;
    std::optional<std::string> selectedAchievement;
};

// Signing in, the configuration, and players' profiles.
namespace StoreActions {

/// `captchaToken` is the reward of a solved captcha.
ActionPtr LoginByEmail(const std::string& email, const std::string& password,
                       const std::string& captchaToken);
/// The second factor, with the token that signing in by e-mail gave.
ActionPtr Verify2FA(const std::string& passCode, const std::string& accessToken);
// These bring the game token.
ActionPtr LoginByAccountToken(const std::string& zemboToken);
ActionPtr LoginByZemboToken(const std::string& zemboToken);

/// Asks for the captcha that signing in by e-mail needs. There is none without
/// EnvironmentConfig::CaptchaAPIKey.
ActionPtr LoginCheckCaptcha();
ActionPtr LoginSubmitCaptcha(const std::string& id, int result);
/// The number that the player chose, to the service that stands in for the captcha's. Only with
/// EnvironmentConfig::CaptchaFallbackAPI.
ActionPtr SubmitCaptchaFallback(const std::string& clientId, int result);

ActionPtr GetRemoteConfig(const std::string& url);
/// The maintenance file.
ActionPtr GetGameVersion();

ActionPtr GetPlayerStats();
/// From an ordinary account to one with the chain's tokens.
ActionPtr Upgrade2Web3();

/// Ids that are no wallet's address are left out.
ActionPtr GetGameProfiles(const std::vector<std::string>& clientIds);
ActionPtr GetGameProfileByAddress(const std::string& address);
/// All choices at once.
ActionPtr UpdateGameProfile(ProfileChoice choice);

// The other choices are sent as they are, so these throw std::logic_error while the own profile isn't known.
/// Such as UpdateMyGameProfile({.favouriteVexo = 101}).
ActionPtr UpdateMyGameProfile(const ProfileChange& change);
/// The player supports no creator any more.
ActionPtr RemoveCreatorCode();

} // namespace StoreActions
