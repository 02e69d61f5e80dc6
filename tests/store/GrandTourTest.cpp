/*
 * Sends one long series of requests to a practice server and uses the state it leaves behind to
 * check the whole store. The table of requests is shared: one test checks each answer and the log,
 * and the others travel through it first and then reload, restart, change the player or repeat it
 * with faults. Slices are compared in two ways, as text when equal content is enough and by their
 * value in the root when they must not have been replaced. Entries of the table depend on earlier
 * ones, so moving one can break those after it.
 */
#include "PracticeStoreTest.h"
#include "app/chain/ChainContracts.h"
#include "models/battle/BattleGameInfo.h"
#include "models/creatures/TeamData.h"
#include "models/economy/GearsData.h"
#include "models/economy/QuestsData.h"
#include "models/modes/ColiseumData.h"
#include "models/modes/TournamentsData.h"
#include "store/actions/CreatureActions.h"
#include "store/actions/FriendActions.h"
#include "store/actions/GatewayConfig.h"
#include "store/actions/GuildActions.h"
#include "store/actions/MatchActions.h"
#include "store/actions/ModeActions.h"
#include "store/actions/RewardActions.h"
#include "store/actions/ServerAction.h"
#include "store/actions/ShopActions.h"
#include "store/actions/StoreActions.h"
#include "store/actions/TeamActions.h"
#include "store/actions/TrackingActions.h"
#include "store/slices/AddressBookStateReducer.h"
#include "store/slices/FriendOnlineStateReducer.h"
#include "store/slices/GenesStateReducer.h"
#include "store/slices/GuildDelegatedVexosReducer.h"
#include "store/slices/LeaderboardStateReducer.h"
#include "store/slices/LeaderboardV2StateReducer.h"
#include "store/slices/LoginStateReducer.h"
#include "store/slices/MiniTournamentStateReducer.h"
#include "store/slices/MorvaleBestScoreStateReducer.h"
#include "store/slices/MorvaleCampaignStateReducer.h"
#include "store/slices/PassStateReducer.h"
#include "store/slices/RemoteConfigStateReducer.h"
#include "store/slices/SeasonReducer.h"
#include "store/slices/ShopDataReducer.h"
#include "store/slices/TiersConfigReducer.h"
#include "store/slices/TournamentPlayersReducer.h"
#include "store/slices/TournamentReducer.h"
#include "store/slices/TrackingStateReducer.h"
#include "store/slices/UserTiersReducer.h"
#include "store/slices/UserTowersStateReducer.h"

#include <ctime>
#include <regex>

using namespace StoreActions;

namespace {

// The friend requests of the tour use a different player for each step: hugo is added, basil
// accepted, nora removed, ines blocked and wilbur unblocked. Reusing one of them could make a
// later step invalid.
const std::string otto = "0x0000000000000000000000000000000000000b22",
                  greta = "0x0000000000000000000000000000000000001001",
                  basil = "0x0000000000000000000000000000000000001002",
                  nora = "0x0000000000000000000000000000000000001003",
                  hugo = "0x0000000000000000000000000000000000001004",
                  ines = "0x0000000000000000000000000000000000001005",
                  wilbur = "0x0000000000000000000000000000000000001006",
                  tess = "0x0000000000000000000000000000000000001007",
                  fennel = "0x0000000000000000000000000000000000001008";

// Asks for the id at each call, because it changes with the login and is empty after signing out.
std::string Me() {
    return ServerAction::MyId();
}
// Gives access to the root of this moment. A changed slice leads to a new root, so call this again
// after an action, and hold a RootState to keep an older one.
const StoreState& State() {
    return *GameServerAPI::Store();
}

// The slots are the same for each team, so creating and updating a team in the tour differ only in
// the name.
SaveTeamPayload MakeTeam(const char* name) {
    return {"plant", name, {{0, 104, "hp", 0, {}}, {1, 105, "", 0, {}}, {2, 106, "", 0, {}}}};
}

/// Removes the times of the last update, which always differ.
std::string WithoutTimes(const std::string& text) {
    // The raw string needs its own delimiter, since the pattern contains a parenthesis followed by
    // a quote, which would end a plain one. Being static, the expression is compiled only once.
    // The key is removed along with its value.
    static const std::regex times(R"re("(updatedAt|lastTimeOnline)":"[^"]*")re");
    return std::regex_replace(text, times, "");
}

// Filters a copy, so the slice stays as it is. The result depends on the quests loaded by then,
// which is why the tour asks for the list just before it claims.
std::vector<QuestItem> ClaimableQuests() {
    std::vector<QuestItem> quests = State().GetQuests()->items;
    std::erase_if(quests, [](const QuestItem& one) { return !State().GetQuests()->IsClaimable(one); });
    return quests;
}

/// Chooses the first option for each cursed card.
OrderedMap<std::string, std::string> ChooseCards() {
    OrderedMap<std::string, std::string> choices;
    // The parts come from the session that the tour creates one step earlier. A part without
    // options makes at() throw.
    for (const auto& part : State().GetColiseum()->randomParts) choices[part.partType] = part.options.at(0);
    return choices;
}

// A battle between the player and otto that exists only on the client, for the request that
// inserts one into the history.
BattleGameInfo MakeBattle() {
    BattleGameInfo battle;
    battle.uuid = "just-now";
    battle.firstClientId = Me();
    battle.secondClientId = otto;
    return battle;
}

/// The code that creates a request, as text and as a function.
using Request = std::pair<const char*, ActionPtr (*)()>;
// The text names the request in failure messages. The lambda can't capture anything, or it
// wouldn't convert to a plain function pointer, so a request may use only globals, functions and
// constants. Commas in the action are fine as long as they are inside its parentheses.
#define ASK(action) Request(#action, [] { return ActionPtr(action); })

/// Every request of the store except those for tickets, challenges and states, in an order in which the
/// server accepts them all. Each is created only when it is its turn, since many depend on earlier ones.
const Request tour[] = {
    ASK(GetRemoteConfig(Services::GetServer() + "/content/vexo-app-config-base-production.json")),
    ASK(GetGameVersion()),
    ASK(GetPlayerStats()),
    ASK(GetGameProfiles({Me(), otto, greta})),
    ASK(GetGameProfileByAddress(hugo)),
    ASK(RemoveCreatorCode()),
    ASK(UpdateMyGameProfile({.favouriteVexo = 102, .usingReferral = "OTTO"})),
    ASK(Upgrade2Web3()),
    ASK(TrackingActions::Checkin("")),
    ASK(TrackingActions::CheckIngame("")),
    ASK(TrackingActions::TrackEvents("tour", "{}")),

    ASK(GetMyVexos({{"clientID", Me()}, {"classes", Json::List()}}, 0, 8)),
    ASK(GetMyVexos({{"clientID", Me()}, {"classes", Json::List()}}, 8, 8)),
    ASK(GetDelegatedVexos(0, 10)),
    ASK(GetVexoGxps({101, 102})),
    ASK(GetVexosGenes({"201", "402"})),
    ASK(GetGraphQLVexo("401")),

    ASK(GetPlayerTeams(20)),
    ASK(GetTeamDetail("1")),
    ASK(CreateTeam(MakeTeam("Tourists"))),
    ASK(UpdateTeam("3", MakeTeam("Sightseers"))),
    ASK(DeleteTeam("2")),
    ASK(GetFreeTeams({"plant"}, 0, 10)),
    ASK(TakeFreeTeam(901)),

    ASK(GetPvPBattlesHistory(0, 10)),
    ASK(InsertLocalBatteInfo(MakeBattle(), 0)),
    ASK(GetTowerBattlesHistory(0, 10)),
    ASK(GetMorvaleBestScoreByWorld(1)),

    ASK(Tour_GetList()),
    ASK(Tour_GetListByPlayer()),
    ASK(Tour_GetDetail(1)),
    ASK(Tour_Register(1, "")),
    ASK(Tour_Create({.name = "Tour de Teapot"}, 600, 3600)),
    ASK(Tour_KickMember(7, greta, false)),
    ASK(Tour_Cancel(7)),
    ASK(GetMiniTournament()),
    ASK(Bracket_GetTournament()),
    ASK(GetTowers(false)),
    ASK(GetTowerDetail("lighthouse")),
    ASK(GetUserTowers({"lighthouse", "belfry"})),
    ASK(ColiseumCheck()),
    ASK(ColiseumCreateSession(1, ColiseumMode::normal)),
    ASK(ColiseumSolveCursed(ChooseCards())),
    ASK(ColiseumUpdateTeamPosition({{101, 2}, {103, 0}})),
    ASK(ColiseumExtraRewardCheck()),
    ASK(GetSeason()),
    ASK(GetTiersConfig()),
    ASK(GetUserHighestTier()),
    ASK(GetLeaderboardV2(0, 5)),
    ASK(GetUserTiers({Me(), tess})),

    ASK(GetFriends(0, 20)),
    ASK(AddFriend(hugo)),
    ASK(AcceptFriend(basil)),
    ASK(RemoveFriend(nora)),
    ASK(GetBlockedFriends(0, 20)),
    ASK(BlockFriend(ines)),
    ASK(UnblockFriend(wilbur)),

    ASK(Guild_CheckUserGuild(Me())),
    ASK(GuildChat_Send("Bye for now!")),
    ASK(GuildChat_ListMessage("prev", 30, 0)),
    ASK(Guild_Leave()),
    ASK(Guild_Create({.name = "Tourists", .avatar = "default"}, "SECOND-CUP")),
    ASK(Guild_Update({.name = "Grand Tourists", .description = "Left of the fountain", .avatar = "default"})),
    ASK(Guild_GetMembers_MyGuild()),
    ASK(Guild_ChangeMemberRole(tess, "member")),
    ASK(Guild_Mute(tess)),
    ASK(Guild_Unmute(tess)),
    ASK(Guild_GetDelegatedVexos(0, 100)),
    ASK(Guild_Delegation_Assign(tess, {441, 431})),
    ASK(Guild_Delegation_Revoke({441})),
    ASK(Guild_TreasuryTransfer({tess, fennel}, "gold", 50)),
    ASK(Guild_KickMember(fennel)),
    ASK(Guild_Delete()),
    ASK(Guild_GetRecommends(0, 10)),
    ASK(Guild_Search("teapot", 0, 10)),
    ASK(Guild_Join("teapot", "")),
    ASK(Guild_Get("teapot")),
    ASK(Guild_GetMembers("teapot")),
    ASK(Guild_Leaderboard(0, 10)),
    ASK(Guild_Season()),
    ASK(Guild_TodayGP()),
    ASK(Guild_GetAllVexos(0, 2)),
    ASK(Guild_GetAllVexos(2, 100)),
    ASK(Guild_LendVexos({107, 108})),
    ASK(Guild_StopLendVexos({108})),
    ASK(Guild_BorrowVexo(401)),
    ASK(Guild_GetDelegatedVexos(0, 100)),
    ASK(Guild_GetAllDonations({Me(), otto})),
    ASK(Guild_Donate(otto, "gold", 30)),
    ASK(Guild_GetTreasury()),

    ASK(Quest_CheckIn()),
    ASK(GetUserTodayWheel()),
    ASK(SpinWheel("")),
    ASK(GetCurrencies()),
    ASK(ConvertCurrency("zlt_in", 40, "zlt_ex")),
    ASK(WithdrawToken("zlt_in", 5, "mpc")),
    ASK(GetWithdrawHistory()),
    ASK(GetShopStickers()),
    ASK(GetOwnedStickers()),
    ASK(BuySticker("shieldwall", "teacup")),
    ASK(ActiveSticker("shieldwall", "teacup")),
    ASK(DeactiveSticker("lose")),
    ASK(Store_GetItems("")),
    ASK(StoreOrderItem("gems-100", Me())),
    ASK(Artifact_GetList()),
    ASK(Artifact_Upgrade("bug")),
    ASK(Artifact_Recharge("plant")),
    ASK(Gear_GetList(0, 100)),
    ASK(Gear_Upgrade("gear-1", "gear-2")),
    ASK(Gear_Craft("speed", 1)),

    ASK(GetChests()),
    ASK(ClaimChest(0, "gold-chest")),
    ASK(GetChestBooster()),
    ASK(BuyChestBooster()),
    ASK(Quest_GetList()),
    ASK(Quest_Claim(ClaimableQuests())),
    ASK(Quest_ActivateMystic("OWL-OCLOCK")),
    ASK(BattlePass_Get()),
    ASK(BattlePass_Buy(BattlePassType::normal, "")),
    ASK(BattlePass_Claim(BattlePassType::normal, 2)),
    ASK(BattlePass_List()),
    ASK(GetMails()),
    ASK(ReadMail("mail-2")),
    ASK(ClaimMail("mail-1")),
    ASK(GetMyLottery()),

    ASK(GatewayConfig::GetTransactionCount(Me())),
    ASK(GatewayConfig::IsApprovedForAll(Me(), otto, otto)),
    ASK(GatewayConfig::GetAllowance(Me(), otto, otto)),
    ASK(GatewayConfig::GetTotalClaimed(Me(), otto, ChainContracts::VintrelReward())),
    ASK(GatewayConfig::GetMakerNonce(Me())),
    ASK(GatewayConfig::GetAccountContracts(Me())),
    ASK(GatewayConfig::QueryMarketplace("{classes: [Reptile]}", 0, 20)),
    ASK(GatewayConfig::CreateOrder(
        "0x1", {{"maker", Me()}, {"assets", Json::List({Json{{"id", "112"}}})}, {"basePrice", "1000"}})),
    ASK(GatewayConfig::GetExchangeRates()),
};

class GrandTourTest : public PracticeStoreTest {
protected:
    // Changes the server's data before a test sends its requests. The tour recharges "plant",
    // which therefore has one use today, and upgrades "bug", which has none.
    GrandTourTest() {
        // Only artifacts that were used today can be recharged.
        const auto artifact = [](const char* id, int used) {
            // Dividing by the 86,400 seconds of a day gives the number of whole days since 1970 in
            // UTC, so 172,800 seconds would be day 2. Computing it here keeps the use on the
            // current day whenever the test runs.
            return Json{{"id", id},
                        {"level", 1},
                        {"amount", 7},
                        {"todayUsed", used},
                        {"usedOn", std::time(nullptr) / 86400}};
        };
        const Json artifacts = Json::List({artifact("plant", 1), artifact("bug", 0)});
        // The artifacts are filed under the id of one player, so the change applies to that
        // player's data.
        server.Command("config", Json{{"players", Json{{mila, Json{{"artifacts", artifacts}}}}}}.ToText());
    }

    using Texts = OrderedMap<std::string, std::string>;

    // Lets each slice's own reducer write it as text. Two states can then be compared by content,
    // even if the store has been created anew in between.
    static Texts Read(const StoreState& state) {
        Texts texts;
        for (const auto& [name, slice] : state.GetSlices())
            texts[name] = DataStore::Instance()->FindReducer(name)->ToText(*slice);
        return texts;
    }

    static void Travel() {
        // make() is called inside the loop, when the earlier answers are already in the store,
        // because some requests read their arguments from it.
        for (const auto& [name, make] : tour) {
            const ActionPtr action = Finish(make());
            EXPECT_FALSE(action->error) << name << ": " << action->error->ToString();
        }
        for (int i = 0; i < 20; ++i) Frame::Run(); // so that the follow-up actions save the slices
    }
};

TEST_F(GrandTourTest, EveryRequestSucceeds) {
    const Log::Capture log;
    DataStore::RootState halfway;
    // The text of the state at that time. Together with the root it shows whether later reducers
    // write into objects that they share with older states.
    Texts thatTime;
    for (const auto& [name, make] : tour) {
        const ActionPtr action = Finish(make());
        EXPECT_FALSE(action->error) << name << ": " << action->error->ToString();
        // Leaving the guild is a good moment to keep the state: many slices are filled, and the
        // rest of the tour still changes guilds, currencies, quests and letters.
        if (!action->Is(StoreActionType::Guild_Leave)) continue;
        halfway = GameServerAPI::Store();
        thatTime = Read(*halfway);
    }
    // Also catches problems that don't make an action fail, such as a warning while an answer is
    // read.
    EXPECT_FALSE(log.Contains("warning") || log.Contains("error")) << log.Text();
    EXPECT_EQ(Read(*halfway), thatTime) << "a state that was kept doesn't change";

    // No request changes these slices.
    const std::string never[] = {AddressBookStateReducer::Name(), FriendOnlineStateReducer::Name(),
                                 LeaderboardStateReducer::Name(), MorvaleCampaignStateReducer::Name(),
                                 ShopDataReducer::Name()};
    // Checks both directions: a slice in the list must still be its default, and any other must
    // have been replaced. A new slice therefore needs a request in the tour or an entry in the
    // list.
    for (const auto& [name, slice] : State().GetSlices()) {
        const bool isFilled = std::ranges::find(never, name) == std::end(never);
        EXPECT_EQ(slice != DataStore::Instance()->FindReducer(name)->defaultValues, isFilled) << name;
    }
}

/// After all changes, loading the same data from the server again doesn't change the slices.
TEST_F(GrandTourTest, ClientAndServerAgree) {
    Travel();
    // Claims can add gears that their responses don't list, so the list is outdated.
    EXPECT_TRUE(State().GetGears()->IsOutdated());
    // This reload may change the slice, so it comes before the comparisons and isn't one of the
    // questions.
    Finish(StoreActions::Gear_GetList(0, 100));
    const Request questions[] = {
        ASK(GetCurrencies()),
        ASK(Artifact_GetList()),
        ASK(GetChests()),
        ASK(Quest_GetList()),
        ASK(BattlePass_Get()),
        ASK(GetMails()),
        ASK(GetOwnedStickers()),
        ASK(GetChestBooster()),
        ASK(GetPlayerStats()),
        ASK(GetPlayerTeams(20)),
        ASK(GetFriends(0, 100)),
        ASK(GetBlockedFriends(0, 100)),
        ASK(ColiseumCheck()),
        ASK(GetDelegatedVexos(0, 10)),
        ASK(GetWithdrawHistory()),
        ASK(Guild_CheckUserGuild(Me())),
        ASK(Guild_GetDelegatedVexos(0, 100)),
        ASK(Guild_GetAllDonations({Me(), otto})),
    };
    for (const auto& [question, make] : questions) {
        SCOPED_TRACE(question);
        // Taken again for each question, so a difference is reported for the request that caused
        // it and not for those that follow.
        const Texts before = Read(State());
        Finish(make());
        // Compares all slices, not just the one that the request loads, to notice side effects on
        // the others.
        for (const auto& [name, text] : Read(State()))
            EXPECT_EQ(WithoutTimes(text), WithoutTimes(before.At(name)));
    }
}

TEST_F(GrandTourTest, StateSurvivesARestart) {
    Travel();
    const Texts before = Read(State());
    // Saves every slice explicitly, including those that must not come back, so that the check
    // below really tests which ones are restored.
    for (const auto& [name, text] : before) Finish(PersistData(name));
    // Ends the running store. The next line but one creates a new one, which has only the saved
    // data to start from.
    Frame::Shutdown();

    GameServerAPI::TouchInstance();
    // Has to be read before any frame runs, while the new store still holds its initial values.
    // These are what the slices that aren't restored are compared with.
    const Texts empty = Read(State());
    ASSERT_TRUE(RunUntil([] { return GameServerAPI::Instance()->IsInitialized(); }));
    // These aren't restored, but always loaded from the server.
    const std::string fresh[] = {LeaderboardStateReducer::Name(),    LeaderboardV2StateReducer::Name(),
                                 MiniTournamentStateReducer::Name(), MorvaleBestScoreStateReducer::Name(),
                                 PassStateReducer::Name(),           RemoteConfigStateReducer::Name(),
                                 TiersConfigReducer::Name(),         TournamentPlayersReducer::Name(),
                                 TournamentReducer::Name(),          UserTiersReducer::Name()};
    // Each slice must match exactly one of two states: the initial one if it is in the list, or
    // the one before the restart.
    for (const auto& [name, text] : Read(State())) {
        const bool isFresh = std::ranges::find(fresh, name) != std::end(fresh);
        EXPECT_EQ(text, (isFresh ? empty : before).At(name)) << name;
    }
    EXPECT_FALSE(Files::Exists(DataFolder::File(LoginStateReducer::Name())))
        << "tokens are only in the protected storage";

    // Signing out has to outlast the shutdown as well, so that no id is found afterwards.
    Finish(RemoveData(LoginStateReducer::Name()));
    Frame::Shutdown();
    EXPECT_EQ(Me(), "");
}

TEST_F(GrandTourTest, AnotherPlayerStartsWithEmptySlices) {
    Travel();
    SignIn("careful@practice.test");
    // These slices may stay filled when the player changes, and the login slice belongs to the new
    // player by now. A new slice is treated as personal unless it is added here.
    const std::string shared[] = {AddressBookStateReducer::Name(), GenesStateReducer::Name(),
                                  LoginStateReducer::Name(),       RemoteConfigStateReducer::Name(),
                                  SeasonReducer::Name(),           TiersConfigReducer::Name()};
    for (const auto& [name, slice] : State().GetSlices()) {
        if (std::ranges::find(shared, name) != std::end(shared)) continue;
        // Expects the reducer's default object itself. The file has to be gone too, because saved
        // slices are loaded at the next start and would bring back the previous player's data.
        EXPECT_EQ(slice, DataStore::Instance()->FindReducer(name)->defaultValues) << name;
        EXPECT_FALSE(Files::Exists(DataFolder::File(name))) << name;
    }
}

/// Whether a failed request may change a slice. If the player is leaving a guild, the server may have
/// received the request.
bool MayChange(const StoreAction& failed, const std::string& slice) {
    // The action must have failed, since its error is read here. With any other status, even this
    // slice has to stay the same.
    if (slice == TrackingStateReducer::Name()) return failed.error->status == 500; // it stores server errors
    // Deleting the guild counts as leaving it. Only the slice of delegated creatures gets this
    // exception; the other guild slices must keep their values.
    const bool isLeaving =
        failed.Is(StoreActionType::Guild_Leave) || failed.Is(StoreActionType::Guild_Delete);
    return isLeaving && slice == GuildDelegatedVexosReducer::Name();
}

TEST_F(GrandTourTest, FailedRequestsChangeNothing) {
    // Fills the slices first. With empty ones, a failed request that wrongly clears a slice would
    // go unnoticed.
    Travel();
    for (const char* trouble : {"status", "nonsense", "cut"}) {
        // The path "/" covers every request, and 10,000 times is far more than one round of the
        // tour needs, so the fault lasts until the reset.
        server.Command("faults", Json{{"path", "/"}, {"do", trouble}, {"times", 10'000}}.ToText());
        for (const auto& [name, make] : tour) {
            SCOPED_TRACE(fmt::format("{} {}", trouble, name));
            const ActionPtr action = make();
            // Actions without an address don't ask the server, so a fault there can't make them
            // fail.
            if (!action->apiUrl) continue;
            // Taken for each request, so that a change is blamed on the right one. It is the last
            // step before sending, after the action was created.
            const DataStore::RootState before = GameServerAPI::Store();
            Finish(action);
            EXPECT_TRUE(action->error);
            EXPECT_FALSE(action->error && action->error->errorMessage.empty());
            for (const auto& [slice, value] : before->GetSlices()) {
                if (!MayChange(*action, slice)) {
                    // Compares the slice's value in the root, so replacing it by an equal copy
                    // counts as a change too.
                    EXPECT_EQ(State().GetState(slice), value) << slice;
                }
            }
        }
        // Ends this fault before the next one is set, since its count is far from used up.
        server.Command("reset", "{}");
    }
}

} // namespace
