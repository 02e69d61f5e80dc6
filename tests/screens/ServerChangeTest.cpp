/*
 * Checks that a change sent through ServerChange or GuildChange is made once, even if its answer
 * is cut off, too sparse or late. The usual path is to give the player tokens, set a fault on the
 * server, send the change, and then compare the message, the store and the number of POST requests
 * in the server's log. LostAnswerTest drives the change objects directly, while PaidOnceTest and
 * ToldTooLittleTest tap through real screens described by a table of purchases. Faults are set
 * after the preparing requests, which could otherwise use them up.
 */
#include "ui/framework/ServerChange.h"

#include "SignedIn.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "engine/ui/InputField.h"
#include "models/economy/ChestListData.h"
#include "models/economy/CurrencyData.h"
#include "models/economy/GearsData.h"
#include "models/economy/PlayerCurrencyCache.h"
#include "models/economy/ShopData.h"
#include "models/economy/ShopStickerListData.h"
#include "models/economy/WithdrawHistoryData.h"
#include "models/modes/TournamentsData.h"
#include "models/social/FriendBlockedData.h"
#include "models/social/FriendData.h"
#include "models/social/GuildDelegatedVexosData.h"
#include "models/social/GuildVexosData.h"
#include "modes/tournaments/TournamentCreateViewData.h"
#include "social/guild/GuildChange.h"
#include "social/guild/GuildService.h"
#include "social/guild/GuildTreasuryViewData.h"
#include "social/guild/members/GuildMemberView.h"
#include "store/actions/CreateSaveAction.h"
#include "store/actions/FriendActions.h"
#include "store/actions/GuildActions.h"
#include "store/actions/RewardActions.h"
#include "store/actions/ServerAction.h"
#include "store/config/AccountMode.h"
#include "ui/creatures/GuildVexoView.h"
#include "ui/framework/UIHelper.h"
#include "ui/goods/InventoryViewData.h"

#include <set>

namespace {

// This message ends the matter: the next tap makes a new change. After the other one the outcome
// is still open, so the next tap on the same change reads before it sends anything.
constexpr const char* lost = "The server's answer got lost. What you see now is what it knows.";
constexpr const char* silent = "The server doesn't answer, and may have done it. Try again to find out.";

class ServerChangeTest : public SignedIn {
protected:
    /// Holds back the responses to requests for this path until ReleaseHeld is called.
    void Hold(const std::string& path) const { Break(path, "hold", 99); }
    void ReleaseHeld() const { server.Command("release", "{}"); }

    // Counts POST requests whose whole path is equal. Faults are set with parts of a path, such as
    // "/convert", but such a part would count nothing here.
    long CountSent(const std::string& path) const {
        const Json log = Json::Parse(server.Ask("/practice/log").body);
        return std::ranges::count_if(log.Items(), [&](const Json& one) {
            return one["method"].Text() == "POST" && one["path"].Text() == path;
        });
    }

    /// Gives Mila some tokens to convert.
    void GiveTokens() const {
        // Changes the balance on the server only. The store learns of it through the GetCurrencies
        // request below, which also appears in the log, so tests count their reads from after this
        // call.
        const Json balances{{"zlt_ex", 100}};
        server.Command("config", Json{{"players", {{mila, {{"currencies", balances}}}}}}.ToText());
        Finish(StoreActions::GetCurrencies());
    }

    static void RunFor(double seconds) {
        // Advances in steps of 0.1 seconds, so RunFor(0.1) is a single frame. It suits checks that
        // something does not happen, where there is no condition to wait for.
        for (double time = 0; time < seconds; time += 0.1) {
            Frame::Run(0.1);
            MainThread::WaitForPost(0.002); // time for responses
        }
    }
    static bool IsBlocked() { return !UIManager::Instance()->GetTopView(LayerType::Loading).empty(); }
    /// Waits for an error message, closes it and returns its text.
    static std::string Message() {
        // The word "none" makes a comparison with the expected text fail readably when no popup
        // appears.
        if (!Sees(ViewNames::CommonErrorPopup)) return "none";
        const std::string text = TextOf("messageText");
        Tap("ok");
        // Waits until the popup is gone, so that the next call can't take this message for a new
        // one.
        EXPECT_TRUE(RunUntil([] { return Seen() != ViewNames::CommonErrorPopup; }));
        return text;
    }
    static int Balance(const char* currency) { return State().GetCurrencies()->GetAmountInt(currency); }
    static void Enter(const char* amount) {
        Find("inputAmount")->GetComponent<InputField>()->SetText(amount);
    }
    // Row can be deduced from a function such as IsGreta, but not from a lambda, which needs the
    // type spelled out. Without a part, the row itself is tapped.
    template <class Row>
    static void TapIn(bool (*isMeant)(const Row&), const char* part = nullptr) {
        const auto find = [&]() -> const SceneObject* {
            for (const Row* row : UIManager::Instance()->GetCurrentView()->GetComponentsInChildren<Row>()) {
                if (row->GetObject()->IsActiveInTree() && isMeant(*row))
                    return part ? LayoutUtil::FindDeep(row->GetObject(), part) : row->GetObject();
            }
            return nullptr;
        };
        // Rows can appear late and input can be paused for a while, so both are awaited together.
        // A row without the wanted part counts as not found. On a timeout only this method
        // returns, and the calling test goes on.
        ASSERT_TRUE(RunUntil([&] { return !EventSystem::IsPaused() && find(); }));
        Hands::Tap(PlaceOf(*find()));
        Frame::Run(0.01);
    }
    static bool IsGreta(const GuildMemberView& row) {
        return row.GetId() == "0x0000000000000000000000000000000000001001";
    }
};

/// Tests a ServerChange without a screen.
class LostAnswerTest : public ServerChangeTest {
protected:
    // Calls within a test share one ServerChange, which is how a second tap can continue from the
    // unknown outcome of the first.
    void Convert() {
        change.Send({StoreActions::ConvertCurrency("zlt_ex", 10, "zlt_in")}, {},
                    {.reread = &StoreActions::GetCurrencies});
    }
    long CountConverted() const { return CountSent("/v1/players/me/currencies/convert"); }
    long CountRead() const { return CountRequests(balance); }

    // Contains Mila's ID, so a fault on this path leaves other players' reads alone. The convert
    // path says "me" instead, so its count includes all players.
    const std::string balance = "/v1/players/" + mila + "/currencies";
    ServerChange change;
};

TEST_F(LostAnswerTest, TheWaitIsLimitedAndALateResponseServesTheNextTap) {
    GiveTokens();
    // Taken after GiveTokens, whose own read of the balance must not be counted.
    const long before = CountRead();
    Break("/convert", "cut");
    Hold(balance);
    Convert();
    EXPECT_TRUE(RunUntil([&] { return CountConverted() == 1; }));
    // At seven seconds the screen is still blocked, but the change no longer counts as busy. The
    // message follows within about two more seconds.
    RunFor(7);
    EXPECT_TRUE(IsBlocked());
    EXPECT_FALSE(change.IsBusy()) << "screens must follow the store again";
    // This tap comes while the first outcome is unknown, so it must not send a second conversion.
    Convert();
    RunFor(2);
    EXPECT_EQ(Message(), silent);
    EXPECT_FALSE(IsBlocked());
    ReleaseHeld();
    EXPECT_TRUE(RunUntil([] { return Balance("zlt_ex") == 90; }));
    Convert();
    EXPECT_EQ(Message(), lost);
    // One read served all three taps: it was held during the first two, and its late response
    // answered the third.
    EXPECT_EQ(CountRead(), before + 1);
    EXPECT_EQ(CountConverted(), 1);
    Convert();
    EXPECT_TRUE(RunUntil([&] { return CountConverted() == 2; }))
        << "the player knows the outcome and wants another one";
}

TEST_F(LostAnswerTest, OnlyTemporaryErrorsLeaveTheOutcomeUnknown) {
    const struct {
        int status;
        const char* says;
        int sent;
    } cases[] = {{404, lost, 2}, {401, lost, 2}, {429, silent, 1}, {500, silent, 1}};
    for (const auto& [status, says, sent] : cases) {
        SCOPED_TRACE(status);
        // The expected counts are absolute, so each case needs a log that starts empty.
        server.Command("reset", "{}");
        GiveTokens();
        Break("/convert", "cut");
        // GiveTokens reads this same path, so an earlier fault would hit that request instead of
        // the reread.
        server.Command("faults", Json{{"path", balance}, {"do", "status"}, {"status", status}}.ToText());
        Convert();
        EXPECT_EQ(Message(), says);
        Convert();
        EXPECT_TRUE(RunUntil([&] { return !IsBlocked(); }));
        EXPECT_EQ(CountConverted(), sent);
        if (sent == 1) {
            EXPECT_EQ(Message(), lost);
        }
    }
}

TEST_F(LostAnswerTest, OnlyChangesThatMustNotRepeatAreHeldBack) {
    GiveTokens();
    Break("/convert", "cut");
    Break(balance, "status");
    Convert();
    EXPECT_EQ(Message(), silent);
    // Edits a copy, so that isSaved stays false until the store itself has the new name.
    TeamData team = *State().GetTeams()->GetTeamState("2");
    team.name = "Second Try";
    const auto isSaved = [] { return State().GetTeams()->GetTeamState("2")->name == "Second Try"; };
    // Saving a team twice gives the same result as saving it once, so it may go out while the
    // conversion's outcome is open. The same holds for deleting one.
    change.Send({StoreActions::CreateSaveAction(team)}, {}, {.reread = &StoreActions::GetCurrencies});
    EXPECT_TRUE(RunUntil([&] { return isSaved() && !IsBlocked(); }));
    change.Send({StoreActions::DeleteTeam("1")}, {}, {.reread = &StoreActions::GetCurrencies});
    EXPECT_TRUE(RunUntil([] { return !State().GetTeams()->GetTeamState("1") && !IsBlocked(); }));
    // The conversion is still remembered after the two other changes: this tap reads its outcome
    // instead of converting again.
    Convert();
    EXPECT_EQ(Message(), lost);
}

TEST_F(LostAnswerTest, MissingDataIsReadBeforeTheCallback) {
    // None of these answers contains the new balance, though each one is valid JSON.
    for (const char* answer : {"null", "{}", R"({"success": true, "message": "OK"})", R"({"id": 7})"}) {
        SCOPED_TRACE(answer);
        server.Command("reset", "{}");
        GiveTokens();
        Reply("/convert", answer);
        int known = 0;
        // Notes the balance at the moment of the callback. It must be 100 - 10 = 90 by then; a
        // callback that ran before the reread would note 100. Zero means that it hasn't run.
        const auto note = [&](const ActionPtr&) { known = Balance("zlt_ex"); };
        change.Send({StoreActions::ConvertCurrency("zlt_ex", 10, "zlt_in")}, note,
                    {.reread = &StoreActions::GetCurrencies});
        EXPECT_TRUE(RunUntil([&] { return known != 0; }));
        EXPECT_EQ(known, 90);
        EXPECT_EQ(CountConverted(), 1);
    }
}

/// Everything that the slices know about friends, teams, stickers and the player's own guild.
std::set<std::string> Known() {
    const DataStore::RootState state = GameServerAPI::Store();
    const UserGuild mine = GuildService::MyGuild();
    // A set of labelled texts makes two states comparable regardless of the order of entries, and
    // a failed comparison shows which facts differ.
    std::set<std::string> known{"guild " + mine.guildID + " " + mine.role};
    for (const FriendEntry& one : state->GetFriends()->entries)
        known.insert((one.IsFriend() ? "friend " : "request ") + one.clientId);
    for (const std::string& one : state->GetBlockedFriends()->entries) known.insert("blocked " + one);
    for (const auto& [id, team] : state->GetTeams()->entries) known.insert("team " + id);
    for (const GuildDelegatedVexo& one : state->GetGuildDelegatedVexos()->items)
        if (!one.assignedTo.empty()) known.insert("vexo of " + one.assignedTo);
    if (const auto me = state->GetMyProfile()) known.insert("name " + me->name);
    if (AccountMode::IsWeb2Mode()) known.insert("ordinary");
    for (const auto& [id, sticker] : state->GetShopStickers()->ownedEntries)
        if (sticker.isActive) known.insert("sticker " + id);
    const auto members = state->GetAllGuildMembers()->Get(mine.guildID);
    for (const GuildMember& one : members->items)
        known.insert("member " + one.clientID + " " + one.role + (one.IsMuted() ? " muted" : ""));
    return known;
}

// After each change the store must know the result from the request alone, as the answers are
// sparse. The test then reads everything from the server, and the facts must stay as they were.
TEST_F(LostAnswerTest, ChangesThatFollowFromTheRequestNeedNoReread) {
    using namespace StoreActions;
    const std::string greta = "0x0000000000000000000000000000000000001001",
                      ines = "0x0000000000000000000000000000000000001005",
                      wilbur = "0x0000000000000000000000000000000000001006";
    const auto read = [] {
        for (const ActionPtr& question :
             {GetFriends(0, 20), GetBlockedFriends(0, 20), GetPlayerTeams(20), GetOwnedStickers(),
              GetPlayerStats(), GetGameProfiles({ServerAction::MyId()}),
              Guild_CheckUserGuild(ServerAction::MyId())})
            Finish(question);
        // Checked on each reading, because some of the changes leave, join or delete the guild.
        if (GuildService::MyGuild().HasGuild()) {
            Finish(Guild_GetMembers_MyGuild());
            Finish(Guild_GetDelegatedVexos(0, 20));
        }
        // Read even while the player is in another guild, since Known() looks at this member list
        // right after Guild_Join.
        Finish(Guild_GetMembers("nappers"));
    };
    using Make = std::function<ActionPtr()>;
    // The order matters, since the changes build on each other: a vexo is assigned before it is
    // revoked, a member is muted before being unmuted, and the guild is deleted last. Functions
    // delay the making of each action until its player has signed in.
    const std::pair<const char*, std::vector<Make>> players[] = {
        {"player@practice.test",
         {[&] { return AcceptFriend(ines); }, [&] { return RemoveFriend(greta); },
          [&] { return BlockFriend(otto); }, [&] { return UnblockFriend(wilbur); },
          [] { return UpdateMyGameProfile({.name = "Milo"}); }, [] { return DeleteTeam("2"); },
          [] { return ActiveSticker("victory", "wave"); }, [] { return DeactiveSticker("lose"); },
          &Guild_Leave, [] { return Guild_Join("nappers", ""); }}},
        {"careful@practice.test",
         {[&] { return Guild_Delegation_Assign(greta, {403}); },
          [] { return Guild_Delegation_Revoke({403}); }, [&] { return Guild_Mute(greta); },
          [&] { return Guild_Unmute(greta); }, [&] { return Guild_ChangeMemberRole(greta, "intern"); },
          [&] { return Guild_KickMember(greta); }, &Guild_Delete}},
        {"newcomer@practice.test", {&Upgrade2Web3}}};
    for (const auto& [player, changes] : players) {
        SignIn(player);
        read();
        for (const Make& make : changes) {
            const ActionPtr wanted = make();
            SCOPED_TRACE(*wanted->apiUrl);
            // Cuts the server's address off the action's URL, because faults are set by path.
            Break(wanted->apiUrl->substr(server.Address().size()), "lean");
            const auto before = Known();
            bool isDone = false;
            change.Send({wanted}, [&](const ActionPtr&) { isDone = true; }, {.reread = [] {
                            ADD_FAILURE() << "a reread isn't needed";
                            return GetCurrencies();
                        }});
            ASSERT_TRUE(RunUntil([&] { return isDone; }));
            const auto told = Known();
            // Without this, a change that had no visible effect would pass the comparison below as
            // well.
            EXPECT_NE(told, before);
            read();
            EXPECT_EQ(Known(), told);
        }
    }
}

TEST_F(LostAnswerTest, ADestroyedScreenStopsWaiting) {
    GiveTokens();
    Break("/convert", "cut");
    Hold(balance);
    auto going = std::make_unique<ServerChange>();
    going->Send({StoreActions::ConvertCurrency("zlt_ex", 10, "zlt_in")}, {},
                {.reread = &StoreActions::GetCurrencies});
    EXPECT_TRUE(RunUntil([&] { return CountConverted() == 1; }));
    // Gives the client time to notice the cut and start the reread, so that the object is
    // destroyed in the middle of its wait.
    RunFor(1);
    EXPECT_TRUE(IsBlocked());
    going.reset();
    EXPECT_FALSE(IsBlocked());
    ReleaseHeld();
    // The held response still updates the store, although the object that asked for it is gone.
    EXPECT_TRUE(RunUntil([] { return Balance("zlt_ex") == 90; }));
    EXPECT_EQ(Seen(), "");
}

TEST_F(LostAnswerTest, ADestroyedScreenRereadsNothing) {
    auto going = std::make_unique<GuildChange>();
    int readings = 0;
    const auto reread = [&] {
        ++readings;
        return ServerChange::Ask(StoreActions::GetCurrencies());
    };
    server.Command("faults", R"({"path": "/donate-currency", "do": "status", "status": 400})");
    going->Send(StoreActions::Guild_Donate(otto, "gold", 1), {}, reread);
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    // The popup outlives the change that caused it, so tapping "ok" must not lead back into the
    // destroyed object.
    going.reset();
    Tap("ok");
    EXPECT_EQ(readings, 0);
}

TEST_F(LostAnswerTest, FailedRereadsShowNoSecondMessage) {
    Finish(StoreActions::Guild_CheckUserGuild(mila));
    GuildChange gift;
    std::string notice;
    SignalHub::Bind<NoticeSignal>(&gift, [&](const NoticeSignal& one) { notice = one.message; });
    Break("/donate-currency", "cut");
    Break("/delegated-vexos", "status");
    // Passes no reread of its own, unlike the donation in the test above, so GuildChange decides
    // what to read.
    gift.Send(StoreActions::Guild_Donate(otto, "gold", 10), {});
    EXPECT_EQ(Message(), lost);
    // A second message could come a little later than the first, hence the extra time before the
    // check.
    RunFor(0.5);
    EXPECT_EQ(notice, "");
}

TEST_F(LostAnswerTest, AnotherPlayerIsNeitherBlockedNorNotified) {
    GiveTokens();
    Break("/convert", "cut");
    Hold(balance);
    Convert();
    EXPECT_TRUE(RunUntil([&] { return CountConverted() == 1; }));
    // The first player's conversion is still waiting for the held balance here. The new player
    // must get neither its block nor its message, and the next Convert must send a request at
    // once.
    SignIn("careful@practice.test");
    RunFor(0.1);
    EXPECT_FALSE(IsBlocked());
    EXPECT_EQ(Seen(), "");
    Convert();
    EXPECT_TRUE(RunUntil([&] { return CountConverted() == 2; }));
}

/// A change that costs something each time it is made.
struct Purchase {
    const char* path;
    std::function<void()> open;
    // Must work repeatedly from the screen that a closed message leaves behind, since TryAgain
    // calls it three times.
    std::function<void()> pay;
    /// Whether the client knows that the change was made exactly once.
    std::function<bool()> isSeen;
    /// The path from which the client reads whether the change was made.
    const char* shows;
    /// The path that fails at first when the outcome is reread, how it fails, and how often.
    const char* reading = "/currencies";
    const char* trouble = "status";
    // Two failures spoil the reread after the first tap and the one after the second, so the third
    // tap succeeds.
    int times = 2;
};

class PaidOnceTest : public ServerChangeTest, public testing::WithParamInterface<const char*> {
protected:
    void OpenGuild(const char* view, const Any& data = {}) {
        // Asks for the player who is signed in rather than for Mila, because one purchase signs in
        // someone else first.
        Finish(StoreActions::Guild_CheckUserGuild(State().GetLoginData()->userId));
        Finish(StoreActions::Guild_GetMembers_MyGuild());
        Show(view, {.initData = data});
    }
    void OpenNewTeam() {
        Show(ViewNames::MyTeams);
        MakeTeam();
    }
    void SeeIt(const char* answer);
    void TryAgain(const char* answer);
    static Tournament MakeCup() {
        Tournament cup;
        cup.name = cup.description = "Fog Cup";
        cup.rewardSchema = {{1, 1, 100, 100}};
        return cup;
    }
    // Counts by name, so a tournament that was created twice gives 2 and isn't mistaken for
    // success.
    static long CountCups() {
        return std::ranges::count(State().GetTournaments()->tournaments, "Fog Cup",
                                  [](const auto& one) { return one->name; });
    }

    const std::map<std::string, Purchase> purchases{
        {"Gear",
         {"/v1/user-gears/craft",
          [this] {
              Finish(StoreActions::GetRemoteConfig(server.Address() +
                                                   "/content/vexo-app-config-base-production.json"));
              Show(ViewNames::Inventory, {.initData = InventoryViewData{.tab = "Gear"}});
              EXPECT_TRUE(RunUntil([] { return !State().GetGears()->items.empty(); }));
              Tap("Craft");
          },
          [] { Tap("buttonCraft"); },
          [] { return State().GetGears()->items.size() == 4 && Balance("dust") == 1300; }, "/v1/user-gears"}},
        {"Booster",
         {"/v1/user-booster/buy",
          [this] {
              Finish(StoreActions::GetChests());
              Show(ViewNames::HomeCentre, {.faderAlpha = 0, .tapFaderToClose = false});
              Tap("chest2");
              // Otherwise, the fault could hit this request instead.
              EXPECT_TRUE(RunUntil([] { return !State().GetChestBooster()->IsOutdated(); }));
          },
          [] {
              Tap("offer");
              ASSERT_TRUE(Sees(ViewNames::ShopConfirm));
              Tap("buttonPay");
          },
          [] { return Balance("gem") == 110; }, "/currencies", "/user-booster/status"}},
        {"Conversion",
         {"/v1/players/me/currencies/convert",
          [] { Show(ViewNames::CurrencyConvert, {.initData = std::string("zlt")}); },
          [] {
              // GiveTokens provides 100, so one conversion leaves 90 and a second one would leave
              // 80.
              Enter("10");
              Tap("buttonConvert");
          },
          [] { return Balance("zlt_ex") == 90; }, "/currencies"}},
        {"Withdrawal",
         {"/v1/portal/users/me/withdraw-tokens",
          [] { Show(ViewNames::Withdraw, {.initData = std::string("mvkx")}); },
          [] {
              Enter("1.7");
              Tap("buttonWithdraw");
          },
          [] {
              const auto& all = State().GetWithdrawHistory()->items;
              // The typed 1.7 appears in the history as 1700. Exactly one such entry is allowed,
              // so a repeated withdrawal fails here.
              return std::ranges::count(all, 1700, &WithdrawData::quantity) == 1;
          },
          "/withdraw-tokens"}},
        {"Loan",
         {"/v1/guild/vexos/support", [this] { OpenGuild(ViewNames::GuildVault); },
          [] {
              TapIn<GuildVexoView>([](const GuildVexoView& card) { return card.GetData().fighterID == 401; });
              ASSERT_TRUE(Sees(ViewNames::GuildVexoConfirm));
              Tap("buttonSubmit");
          },
          [] {
              // The status tells that the loan was made, but would look the same after two
              // payments. The exact balance rules those out.
              return State().GetGuildVexos()->Get(401)->status == GuildVexoStatus::supporting &&
                     Balance("gold") == 1230;
          },
          "/v1/guild/vexos", "/v1/guild/vexos", "hold", 99}},
        {"Gift",
         {"/v1/players/me/donate-currency", [this] { OpenGuild(ViewNames::GuildDonation); },
          [] { TapIn(&IsGreta, "buttonDonate"); },
          [] { return State().GetGuildDonations()->Get(mila, "gold").txOut == 1 && Balance("gold") == 1240; },
          "/donate-currency-status"}},
        {"Treasury",
         {"/v1/guild/treasury/transfer",
          [this] {
              SignIn("careful@practice.test");
              // The view reports the new treasury through this callback, and isSeen looks at the
              // copy kept here.
              const auto keep = [this](const GuildTreasury& now) { treasury = now; };
              OpenGuild(ViewNames::GuildTreasury,
                        GuildTreasuryViewData{{"gold", 5000}, Callback<const GuildTreasury&>(keep)});
              TapIn(&IsGreta);
          },
          [] {
              Enter("10");
              Tap("buttonTransfer");
              ASSERT_TRUE(RunUntil([] { return Find("ok"); }));
              Tap("ok");
          },
          [this] { return !treasury.items.empty(); }, "/v1/guild/treasury"}},
        {"Tournament",
         {"/v1/user-created-tournaments",
          [] { Show(ViewNames::TournamentCreate, {.initData = TournamentCreateViewData{MakeCup()}}); },
          [] { Tap("buttonSubmit"); }, [] { return CountCups() == 1; }, "/tournaments", "/tournaments"}},
        {"Team",
         {"/v1/players/me/teams", [this] { OpenNewTeam(); }, [] { Tap("buttonSave"); },
          [] { return State().GetTeams()->entries.Count() == 3; }, "/me/teams", "/me/teams"}},
    };
    // Declared after the map because members are initialized in that order. A test name that isn't
    // a key makes at() throw.
    const Purchase& purchase = purchases.at(GetParam());
    GuildTreasury treasury;
};

TEST_P(PaidOnceTest, TheScreenIsUpToDateWhenTheMessageAppears) {
    GiveTokens();
    purchase.open();
    Break(purchase.path, "cut");
    // Set after the screen has opened, since its own requests can go to the same path and would be
    // held too.
    Hold(purchase.shows);
    purchase.pay();
    EXPECT_TRUE(RunUntil([&] { return CountSent(purchase.path) == 1; }));
    // Four seconds are within the time limit, so no message may appear while the reread is still
    // open.
    RunFor(4);
    EXPECT_NE(Seen(), ViewNames::CommonErrorPopup);
    ReleaseHeld();
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    EXPECT_TRUE(purchase.isSeen());
    EXPECT_EQ(Message(), lost);
    EXPECT_FALSE(IsBlocked());
    EXPECT_EQ(CountSent(purchase.path), 1);
}

/// Neither the response to the change nor the first rereads say whether it was made.
void PaidOnceTest::TryAgain(const char* answer) {
    GiveTokens();
    purchase.open();
    Break(purchase.path, answer);
    Break(purchase.reading, purchase.trouble, purchase.times);
    for (int i = 0; i < 2; ++i) {
        purchase.pay();
        RunFor(9);
        // Leaves out the first letter to match both "Try again" and "try again", as the wording
        // may differ between screens.
        EXPECT_THAT(Message(), testing::HasSubstr("ry again"));
        EXPECT_FALSE(IsBlocked());
    }
    purchase.pay();
    // Matters for the loan, whose reads are held instead of failing. The release follows the tap,
    // because a read started by this tap would be held as well.
    ReleaseHeld();
    EXPECT_EQ(Message(), lost);
    EXPECT_TRUE(purchase.isSeen());
    // Three taps, but one request: the second and third tap only read the outcome.
    EXPECT_EQ(CountSent(purchase.path), 1);
}

TEST_P(PaidOnceTest, ARetryReadsTheOutcomeFirst) {
    TryAgain("cut");
}

void PaidOnceTest::SeeIt(const char* answer) {
    GiveTokens();
    purchase.open();
    Reply(purchase.path, answer);
    purchase.pay();
    // The answer says nothing about the result, so the screen can get it only by reading again,
    // and without any message to the player.
    EXPECT_TRUE(RunUntil(purchase.isSeen)) << TextOf("messageText");
    EXPECT_TRUE(RunUntil([] { return !IsBlocked(); }));
    EXPECT_NE(Seen(), ViewNames::CommonErrorPopup) << TextOf("messageText");
    EXPECT_EQ(CountSent(purchase.path), 1);
}

TEST_P(PaidOnceTest, AnEmptyResponseStillUpdatesTheScreen) {
    SeeIt("{}");
}

constexpr auto nameOf = [](const auto& one) { return std::string(one.param); };
INSTANTIATE_TEST_SUITE_P(, PaidOnceTest,
                         testing::Values("Gear", "Booster", "Conversion", "Withdrawal", "Loan", "Gift",
                                         "Treasury", "Tournament", "Team"),
                         nameOf);

/// All purchases except the booster. Its second attempt fails earlier, when the price is read.
class ToldTooLittleTest : public PaidOnceTest {};

TEST_P(ToldTooLittleTest, ARetryReadsTheOutcomeFirst) {
    TryAgain("lean");
}

// This answer has content, so checking for an empty one wouldn't be enough to notice that the
// result is missing.
TEST_P(ToldTooLittleTest, AnUnrelatedResponseStillUpdatesTheScreen) {
    SeeIt(R"({"status": "done"})");
}

INSTANTIATE_TEST_SUITE_P(, ToldTooLittleTest,
                         testing::Values("Gear", "Conversion", "Withdrawal", "Loan", "Gift", "Treasury",
                                         "Tournament", "Team"),
                         nameOf);

} // namespace
