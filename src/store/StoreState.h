#pragma once

#include "store/StateDictionary.h"

class AddressBookData;
class AllGuildData;
class AllGuildMembersData;
class AllUserGuildData;
class ArtifactsData;
class BattlePvPHistoriesData;
class BracketData;
class ChestListData;
class ColiseumData;
class CurrencyData;
class FriendBlockedData;
class FriendData;
class FriendOnlineData;
class GameProfilesData;
class GearsData;
class GenesData;
class GuildDelegatedVexosData;
class GuildVexosData;
class ItemListState;
class LeaderboardData;
class LeaderboardDataV2;
class LoginData;
class MailsData;
class MiniTournamentData;
class MorvaleBestScoreData;
class MorvaleCampaignData;
class MyVexosData;
class PlayerCurrencyCache;
class PlayerStatData;
class BoosterData;
class QuestsData;
class RemoteConfigState;
class SeasonInfo;
class ShopData;
class ShopStickerListData;
class StoreData;
class TeamsData;
class TiersConfigData;
class TournamentPlayersData;
class TournamentsData;
class TowersData;
class TrackingTokenData;
class UserBattlePassesData;
class UserTiersData;
class UserTowersData;
class VexoGxpListData;
class WithdrawHistoryData;
struct GameProfile;

/// The state of the client: all slices, each with a getter. GameServerAPI::Store() returns the current
/// state; a copy of its pointer is a snapshot that never changes. Compare pointers to see whether a
/// slice has changed:
///
///     if (old->GetTeams() != now->GetTeams()) ShowTeams();
class StoreState : public StateDictionary {
public:
    std::shared_ptr<const LoginData> GetLoginData() const;
    std::shared_ptr<const TeamsData> GetTeams() const;
    std::shared_ptr<const BattlePvPHistoriesData> GetBattleHistories() const;
    std::shared_ptr<const LeaderboardData> GetLeaderboard() const;
    std::shared_ptr<const FriendData> GetFriends() const;
    std::shared_ptr<const FriendOnlineData> GetFriendsOnline() const;
    std::shared_ptr<const FriendBlockedData> GetBlockedFriends() const;
    std::shared_ptr<const AddressBookData> GetAddressBook() const;
    std::shared_ptr<const MorvaleCampaignData> GetMorvaleCampaign() const;
    std::shared_ptr<const MorvaleBestScoreData> GetMorvaleBestScore() const;
    std::shared_ptr<const RemoteConfigState> GetRemoteConfigState() const;
    std::shared_ptr<const PlayerStatData> GetPlayerStat() const;
    std::shared_ptr<const GenesData> GetGenes() const;
    std::shared_ptr<const TrackingTokenData> GetTrackingToken() const;
    std::shared_ptr<const ColiseumData> GetColiseum() const;
    std::shared_ptr<const ChestListData> GetChests() const;
    std::shared_ptr<const CurrencyData> GetCurrencies() const;
    std::shared_ptr<const ShopStickerListData> GetShopStickers() const;
    std::shared_ptr<const VexoGxpListData> GetVexoGxps() const;
    std::shared_ptr<const AllGuildMembersData> GetAllGuildMembers() const;
    std::shared_ptr<const AllUserGuildData> GetAllUserGuild() const;
    std::shared_ptr<const AllGuildData> GetAllGuilds() const;
    std::shared_ptr<const GuildVexosData> GetGuildVexos() const;
    std::shared_ptr<const GuildDelegatedVexosData> GetGuildDelegatedVexos() const;
    std::shared_ptr<const ItemListState> GetDelegatedVexos() const;
    std::shared_ptr<const MyVexosData> GetMyVexos() const;
    std::shared_ptr<const PlayerCurrencyCache> GetGuildDonations() const;
    std::shared_ptr<const MailsData> GetMails() const;
    std::shared_ptr<const WithdrawHistoryData> GetWithdrawHistory() const;
    std::shared_ptr<const GameProfilesData> GetGameProfiles() const;
    std::shared_ptr<const TournamentsData> GetTournaments() const;
    std::shared_ptr<const TournamentPlayersData> GetTournamentPlayers() const;
    std::shared_ptr<const ArtifactsData> GetArtifacts() const;
    std::shared_ptr<const GearsData> GetGears() const;
    std::shared_ptr<const BracketData> GetBracket() const;
    std::shared_ptr<const QuestsData> GetQuests() const;
    std::shared_ptr<const TiersConfigData> GetTiersConfig() const;
    std::shared_ptr<const LeaderboardDataV2> GetLeaderboardV2() const;
    std::shared_ptr<const UserTiersData> GetUserTiers() const;
    std::shared_ptr<const MiniTournamentData> GetMiniTournament() const;
    std::shared_ptr<const UserBattlePassesData> GetBattlePass() const;
    std::shared_ptr<const ShopData> GetShopData() const;
    std::shared_ptr<const BoosterData> GetChestBooster() const;
    std::shared_ptr<const StoreData> GetStoreData() const;
    std::shared_ptr<const SeasonInfo> GetSeason() const;
    std::shared_ptr<const TowersData> GetTowers() const;
    std::shared_ptr<const UserTowersData> GetUserTowers() const;
    /// The profile of the signed-in player; null if it isn't loaded.
    std::shared_ptr<const GameProfile> GetMyProfile() const;

private:
    /// Throws std::logic_error if the store has no such slice.
    template <class Reducer>
    std::shared_ptr<const typename Reducer::Model> Get() const;
};
