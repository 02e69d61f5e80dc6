#pragma once

#include "app/constants/GameConstants.h"
#include "app/kit/SingletonComponent.h"

#include <cstdint>
#include <string>
#include <vector>

/// What the server said about a team before its battles.
enum class VerifiedTeamStatus { Unknown, ValidationFailed, BannedOne, BannedMultiple, Valid };

/// What this device keeps about its player and no server does: the favourites, the team that fights, the
/// settings. Changes are saved within a second, and when the client is put aside or ends.
class LocalPlayerProfile : public SingletonComponent<LocalPlayerProfile> {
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
    };
    /// Of the device, whoever plays.
    struct HeaderData {
        int version = GameConstants::SaveVersion;
        bool mobileInput = true;
        int textureQuality;                   ///< 1 for low, 2 for high.
        int failStreak = 0;                   ///< Captchas in a row that the player failed.
        std::int64_t deviceBanSecExpired = 0; ///< In Unix seconds.

        HeaderData();
    };

    // What is read here may be handed to the operations below.
    const CommonData& GetCommonData() const { return common; }
    const HeaderData& GetHeaderData() const { return header; }

    void SetMobileInput(bool value) { SetHeader(header.mobileInput, value); }
    void SetTextureQuality(int value) { SetHeader(header.textureQuality, value); }
    void SetFailStreak(int value) { SetHeader(header.failStreak, value); }
    void SetDeviceBanSecExpired(std::int64_t value) { SetHeader(header.deviceBanSecExpired, value); }

    /// Forgets everything about the last player.
    void SetMyAddress(std::string address);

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

protected:
    void InitManager() override;

private:
    template <class T>
    void SetHeader(T& field, T value) {
        field = value;
        isHeaderChanged = true;
    }

    Routine SaveNowAndThen();
    void Save();

    CommonData common;
    HeaderData header;
    bool isCommonChanged = false;
    bool isHeaderChanged = false;
    std::string verifiedTeam;
};
