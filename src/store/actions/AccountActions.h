#pragma once

#include "store/StoreAction.h"

#include <optional>
#include <string>
#include <vector>

struct ProfileChoice;

/// The fields of the player's profile to change; the others keep their values.
struct ProfileChange {
    std::optional<std::string> name;
    std::optional<int> favouriteVexo;
    std::optional<std::string> banner;
    std::optional<std::string> usingReferral;
    std::optional<std::string> selectedAchievement;
};

// Signing in, the remote configuration, and players' profiles
namespace StoreActions {

/// `captchaToken` proves that the player has solved a captcha.
ActionPtr LoginByEmail(const std::string& email, const std::string& password,
                       const std::string& captchaToken);
/// Sends the second factor. `accessToken` is the token from the response of LoginByEmail.
ActionPtr Verify2FA(const std::string& passCode, const std::string& accessToken);
// Exchange the token for a game token.
ActionPtr LoginByAccountToken(const std::string& zemboToken);
ActionPtr LoginByZemboToken(const std::string& zemboToken);

/// Requests the captcha for signing in by email. Requires EnvironmentConfig::CaptchaAPIKey.
ActionPtr LoginCheckCaptcha();
ActionPtr LoginSubmitCaptcha(const std::string& id, int result);
/// Sends the player's solution to the fallback service for captchas. Requires
/// EnvironmentConfig::CaptchaFallbackAPI.
ActionPtr SubmitCaptchaFallback(const std::string& clientId, int result);

ActionPtr GetRemoteConfig(const std::string& url);
/// Loads the maintenance file.
ActionPtr GetGameVersion();

ActionPtr GetPlayerStats();
/// Turns an ordinary account into one that can use blockchain tokens.
ActionPtr Upgrade2Web3();

/// Skips IDs of 40 characters or less, which aren't wallet addresses.
ActionPtr GetGameProfiles(const std::vector<std::string>& clientIds);
ActionPtr GetGameProfileByAddress(const std::string& address);
/// Sends all fields that players can choose.
ActionPtr UpdateGameProfile(ProfileChoice choice);

// The server needs all fields, so these throw std::logic_error if the player's profile hasn't been loaded.
/// Example: UpdateMyGameProfile({.favouriteVexo = 101})
ActionPtr UpdateMyGameProfile(const ProfileChange& change);
/// Stops supporting a creator.
ActionPtr RemoveCreatorCode();

} // namespace StoreActions
