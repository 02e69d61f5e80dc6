#pragma once

#include "app/constants/GameConstants.h"
#include "app/kit/SingletonComponent.h"
#include "engine/data/Date.h"
#include "models/SceneContext.h"

#include <cstdint>
#include <string>
#include <vector>

/// The result of the server's check of a team.
enum class VerifiedTeamStatus { Unknown, ValidationFailed, BannedOne, BannedMultiple, Valid };

/// Player data that no server has. Favourites, the active team and the settings are saved within a second of
/// each change, and when the client is paused or quits. The SceneContext isn't saved.
class LocalPlayerProfile : public SingletonComponent<LocalPlayerProfile>, public SceneContext {
public:
    using Ids = std::vector<std::string>;

    /// Reset when another player signs in.
    struct CommonData {
        int version = GameConstants::SaveVersion;
        std::string myAddress;
        Ids myTeams;
        Ids favoriteTeams;
        std::string activeTeam;
        Ids favoriteFriends;
        /// The player's last search in the encyclopedia.
        std::string encyclopediaFilterParam;
    };
    /// Settings of the device, which all players share.
    struct HeaderData {
        int version = GameConstants::SaveVersion;
        bool mobileInput = true;
        bool showDebugInfo = false;
        int textureQuality;                   ///< 1 for low, 2 for high
        int failStreak = 0;                   ///< number of captchas failed in a row
        std::int64_t deviceBanSecExpired = 0; ///< end of the device's ban in Unix seconds

        HeaderData();
    };

    // Strings from these records can be passed to the functions below, even to those that change them.
    const CommonData& GetCommonData() const { return common; }
    const HeaderData& GetHeaderData() const { return header; }

    // These settings are saved but have no effect: touch input is always on, debug information always off.
    bool IsMobileInput() const { return true; }
    void SetMobileInput(bool value) { SetHeader(header.mobileInput, value); }
    bool ShowsDebugInfo() const { return false; }
    void SetShowDebugInfo(bool value) { SetHeader(header.showDebugInfo, value); }

    void SetTextureQuality(int value) { SetHeader(header.textureQuality, value); }
    void SetFailStreak(int value) { SetHeader(header.failStreak, value); }
    void SetDeviceBanSecExpired(std::int64_t value) { SetHeader(header.deviceBanSecExpired, value); }
    /// Whether this device is banned from battles after too many failed captchas, by the server's time.
    bool IsDeviceBanned() const;

    /// Sets the player's id and resets the rest of CommonData.
    void SetMyAddress(std::string address);
    void SetEncyclopediaFilterParam(std::string param);

    void AddTeam(const std::string& teamId);
    /// Sets the ids of all the player's teams, and removes other teams from the favourites.
    void SyncTeams(const Ids& teams);
    void DeleteMyTeam(std::string teamId);
    /// Sets the active team, with which the player fights.
    void SetDefaultTeam(const std::string& teamId);
    /// Like SetDefaultTeam, for a team that the server has verified. An empty id clears the active and
    /// the verified team.
    void SetVerifiedTeam(const std::string& teamId);
    const std::string& GetVerifiedTeam() const { return verifiedTeam; }
    VerifiedTeamStatus lastVerifiedTeamStatus = VerifiedTeamStatus::Unknown;

    // These return false if nothing changes, which is also the case if the limit of favourites is reached.
    bool MarkFavoriteTeam(std::string teamId, bool isFavorite);
    bool MarkFavoriteFriend(std::string friendId, bool isFavorite);
    bool IsFavoriteTeam(const std::string& teamId) const;
    bool IsFavoriteFriend(const std::string& friendId) const;
    /// Removes favourites who aren't friends any more.
    void ValidateFavoriteFriends(const Ids& friends);

    /// When the remote config was last checked, by Main::TrustedServerUnixTimeS.
    std::int64_t lastCheckRemoteConfigS = 0;
    Date dayEnd; ///< end of the day on which the home was last updated

protected:
    void InitManager() override;

private:
    template <class T>
    void SetHeader(T& field, T value) {
        field = value;
        isHeaderChanged = true;
    }

    Routine SavePeriodically();
    void Save();

    CommonData common;
    HeaderData header;
    bool isCommonChanged = false;
    bool isHeaderChanged = false;
    std::string verifiedTeam;
};
