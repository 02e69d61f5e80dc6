#pragma once

#include "app/constants/GameConstants.h"
#include "app/kit/SingletonComponent.h"
#include "engine/data/Date.h"
#include "models/SceneContext.h"

#include <cstdint>
#include <string>
#include <vector>

/// What the server said about a team before its battles.
enum class VerifiedTeamStatus { Unknown, ValidationFailed, BannedOne, BannedMultiple, Valid };

/// What this device knows about its player and no server does: where the player is in the client, and what is
/// kept between runs: the favourites, the team that fights, the settings. Changes of those are saved within a
/// second, and when the client is put aside or ends.
class LocalPlayerProfile : public SingletonComponent<LocalPlayerProfile>, public SceneContext {
public:
    using Ids = std::vector<std::string>;

    /// Forgotten when another player comes.
    struct CommonData {
        int version = GameConstants::SaveVersion;
        std::string myAddress;
        Ids myTeams;
        Ids favoriteTeams;
        std::string activeTeam;
        Ids favoriteFriends;
        /// What the player last looked for in the encyclopedia.
        std::string encyclopediaFilterParam;
    };
    /// Of the device, whoever plays.
    struct HeaderData {
        int version = GameConstants::SaveVersion;
        bool mobileInput = true;
        bool showDebugInfo = false;
        int textureQuality;                   ///< 1 for low, 2 for high.
        int failStreak = 0;                   ///< Captchas in a row that the player failed.
        std::int64_t deviceBanSecExpired = 0; ///< In Unix seconds.

        HeaderData();
    };

    // What is read here may be handed to the operations below.
    const CommonData& GetCommonData() const { return common; }
    const HeaderData& GetHeaderData() const { return header; }

    // These two are kept, but all play by touch, and nobody sees the debug information.
    bool IsMobileInput() const { return true; }
    void SetMobileInput(bool value) { SetHeader(header.mobileInput, value); }
    bool ShowsDebugInfo() const { return false; }
    void SetShowDebugInfo(bool value) { SetHeader(header.showDebugInfo, value); }

    void SetTextureQuality(int value) { SetHeader(header.textureQuality, value); }
    void SetFailStreak(int value) { SetHeader(header.failStreak, value); }
    void SetDeviceBanSecExpired(std::int64_t value) { SetHeader(header.deviceBanSecExpired, value); }
    /// Whether too many failed captchas keep this device out of battles, by the servers' time.
    bool IsLocalBan() const;

    /// Forgets everything about the last player.
    void SetMyAddress(std::string address);
    void SetEncyclopediaFilterParam(std::string param);

    void AddTeam(const std::string& teamId);
    /// All teams that the player has.
    void SyncTeams(const Ids& teams);
    void DeleteMyTeam(std::string teamId);
    /// The team that fights.
    void SetDefaultTeam(const std::string& teamId);
    /// The same, once the server has tested it. An empty id takes that back.
    void SetVerifiedTeam(const std::string& teamId);
    const std::string& GetVerifiedTeam() const { return verifiedTeam; }
    VerifiedTeamStatus lastVerifiedTeamStatus = VerifiedTeamStatus::Unknown;

    // False when that changes nothing, or when there are as many favourites as there may be.
    bool MarkFavoriteTeam(std::string teamId, bool isFavorite);
    bool MarkFavoriteFriend(std::string friendId, bool isFavorite);
    bool IsFavoriteTeam(const std::string& teamId) const;
    bool IsFavoriteFriend(const std::string& friendId) const;
    /// Forgets favourites who are no friends any more.
    void ValidateFavoriteFriends(const Ids& friends);

    /// In trusted Unix seconds.
    std::int64_t lastCheckRemoteConfigS = 0;
    Date dayEnd; ///< Of the day that the home has shown last.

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
