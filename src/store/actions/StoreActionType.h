/*
 * Lists the kinds of action in the store, both local ones and server requests. The values are
 * implicit and count up from 0, so Nothing is 0 and PersistData is 1. A new entry in the middle
 * shifts all later numbers, and the last must stay below 256, where the tracking types begin. Each
 * request has its own type even if it shares an address with another, because reducers see the
 * type and not the address.
 */
#pragma once

/// What an action does. Reducers recognize their actions by it. TrackingActionType has the numbers
/// from 256 on.
// clang-format off
enum class StoreActionType {
    /// For requests whose answers no reducer reads
    Nothing,

    // Local actions of the store
    PersistData, RemoveData, RestoreData, ListActions, APIInitialized,

    // Signing in
    LoginByEmail, LoginByEmailProd, Verify2FA, OverrideAccessToken, OverrideZemboToken, OverrideGameToken,
    // One type covers the removal of different tokens: the parameter tokenName says which.
    // Overriding has a separate type for each token.
    CleanupToken, LoginByAccountToken, LoginByZemboToken,

    // The player and the creatures
    GetMyProfile, GetPlayerBattleVexos, GetPlayerBattleBannedVexos, GetPlayerStats, GetCustomBattleVexos,
    GetVexosGenes, GetGraphQLVexo, FetchTotalVexos, FetchTotalBannedVexos, QueryVexos, GetDelegatedVexos,
    GetMyVexos, Market_Search,

    // Campaigns, battles and rankings
    GetConfigMorvaleCampaign, GetMorvaleBestScoreByWorld, GetMorvaleBestScoreByWorldV2, GetPvPBattlesHistory,
    GetTowerBattlesHistory, GetPvPBattleInfo, InsertLocalBatteInfo, GetLiveBattleReplay, GetLeaderboard,
    GetAccountName, GetListAccountsName,

    // Friends
    GetFriends, GetFriend, AddFriend, AcceptFriend, RemoveFriend, BlockFriend, UnblockFriend,
    DeleteAllPendingFriend, GetBlockedFriends, FindBlockedFriend, UpdateFriendsStatus,

    MySeasonReward, ClaimSeasonReward, GetRemoteConfig, GetGameVersion, SubmitCaptchaFallback,
    // The two wheel types share an address: one reads it, the other posts to it.
    GetZLTCheckpoint, GetUserTodayWheel, SpinWheel, LoginCheckCaptcha, LoginSubmitCaptcha,

    // Guilds
    Guild_Create, Guild_Update, Guild_GetRecommends, Guild_Search, Guild_Get, Guild_GetMembers_MyGuild,
    Guild_GetMembers, Guild_CheckUserGuild, Guild_GetMyVault, Guild_LendVexos, Guild_StopLendVexos,
    // Guild_MarkVexosDirty is a local action among the guild types: it sends no request and has no
    // parameters.
    Guild_GetAllVexos, Guild_MarkVexosDirty, Guild_BorrowVexo, Guild_Join, Guild_KickMember,
    Guild_ChangeMemberRole, Guild_Leave, Guild_Delete, Guild_Leaderboard, Guild_Season,
    Guild_GetAllDonations, Guild_Donate, Guild_GetTreasury, Guild_TreasuryTransfer, Guild_TodayGP,
    GuildChat_Send, GuildChat_ListMessage, Guild_Mute, Guild_Unmute, Guild_GetDelegatedVexos,
    Guild_Delegation_Assign, Guild_Delegation_Revoke,

    // A plain success is enough for ReadMail, so its reducers should rely on the mailID parameter,
    // not on details in the answer.
    GetSeason, GetMails, ClaimMail, ReadMail,

    // Player-made tournaments
    Tour_GetList, Tour_GetListByPlayer, Tour_GetDetail, Tour_Create, Tour_Register, Tour_Cancel,
    Tour_KickMember,

    Artifact_GetList, Artifact_Upgrade, Artifact_Recharge, GetShopStickers, GetOwnedStickers, BuySticker,
    // GetLeaderboardV2 and GetUserTiers ask the same address with different queries, so the type
    // is what separates a page of the ranking from the tiers of chosen players.
    ActiveSticker, DeactiveSticker, GetTiersConfig, GetUserHighestTier, GetLeaderboardV2, GetUserTiers,
    GetMiniTournament, MiniTournamentQueue, BattlePass_Get, BattlePass_Buy, BattlePass_Claim,
    BattlePass_List, Shop_GetItems, Store_GetItems, GetChestBooster, BuyChestBooster,

    // ColiseumCheck and ColiseumCreateSession also share an address, and differ in the HTTP
    // method.
    ColiseumCheck, ColiseumCreateSession, ColiseumSolveCursed, ColiseumUpdateTeamPosition, ColiseumQueue,
    ColiseumExtraRewardCheck,

    // Matchmaking
    MyStates, FriendStates, FriendsStates, QueuePvE, QueuePvP, GetTicketAssignment, DeleteTicketAssignment,
    CreateChallenge, CancelChallenge, ConfirmChallenge, TournamentCheck, TournamentRegister, TournamentQueue,
    SandboxQueue,

    // The player's possessions
    GetChests, ClaimChest, GetCurrencies, ConvertCurrency, GetWithdrawHistory, WithdrawToken, GetVexoGxps,
    GetGameProfiles, UpdateGameProfile, StoreOrderItem, GetMyLottery,

    GetTowers, GetTowerDetail, GetUserTowers, QueueTower,

    GetPlayerTeams, GetTeamDetail, CreateTeam, UpdateTeam, DeleteTeam, GetFreeTeams, TakeFreeTeam,

    // Quest_GetList also arrives as a follow-up, for instance after opening a chest, spinning the
    // wheel or buying a pass. Its reducers can't assume that a quest screen asked for it.
    Upgrade2Web3, Gear_GetList, Gear_Upgrade, Gear_Craft, Quest_CheckIn, Quest_GetList, Quest_Claim,
    Quest_ActivateMystic, Bracket_GetTournament, QueueBracket,

    // Local and without parameters. Adding new types after it leaves the existing numbers
    // unchanged.
    BattlesOver
};
// clang-format on
