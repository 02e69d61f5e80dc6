/*
 * Opens profiles of players who stand in different relations to Mila and checks which buttons they
 * get, what those buttons change and how the dialog copes with refused, held or lost answers.
 * Open() loads the profile and both friend lists before it shows the view, so most tests begin
 * with complete data. Faults are set with Break() before the tap that sends the request. Results
 * that depend on the server are awaited with RunUntil() or Sees().
 */
#include "social/profile/ProfileDialog.h"

#include "SignedIn.h"
#include "engine/ui/InputField.h"
#include "localization/LocText.h"
#include "models/GameProfilesData.h"
#include "models/social/FriendData.h"
#include "store/actions/AccountActions.h"
#include "store/actions/FriendActions.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"
#include "ui/people/AchievementView.h"

namespace {

/// Returns the full id of a player on the practice server. `end` is the part after the zeros.
std::string Player(const std::string& end) {
    // For example, "b22" gets 37 zeros in front, which makes 40 digits after "0x". `end` mustn't
    // be longer than 40 characters, since the subtraction is unsigned and would wrap around.
    return "0x" + std::string(40 - end.size(), '0') + end;
}

class ProfileDialogTest : public SignedIn {
protected:
    static void Open(const std::string& user) {
        Finish(StoreActions::GetGameProfiles({user}));
        Finish(StoreActions::GetFriends(0, 200));
        Finish(StoreActions::GetBlockedFriends(0, 200));
        Show(ViewNames::Profile, {.initData = ProfileViewData{user}});
    }
    /// Returns the captions of the visible buttons, such as "Remove friend, Block".
    static std::string Offers() {
        // The view needs a frame to take in the latest state, so callers can use this directly
        // after a tap or as a condition for RunUntil().
        Frame::Run();
        std::string all;
        for (const Button* button : Find("friendship")->GetComponentsInChildren<Button>())
            all +=
                (all.empty() ? "" : ", ") + LocText::Get(button->GetComponentInChildren<Label>()->GetText());
        return all;
    }
    static std::string Vexo() {
        return Find("vexoAvatar")->GetComponent<Vexo2dSkeletonGraphic>()->GetVexoId();
    }
    // Reads the store on each call. Call it again after a change instead of keeping the reference.
    static const GameProfile& Mine() { return *State().GetMyProfile(); }
};

TEST_F(ProfileDialogTest, ButtonsDependOnTheFriendship) {
    // One player for each relation: a friend, someone who sent a request, someone who received
    // one, a blocked player and a stranger.
    for (const auto& [user, offers] :
         {std::pair("b22", "Remove friend"), std::pair("1002", "Block, Reject request"),
          std::pair("1003", "Remove request"), std::pair("1006", "Unblock"),
          std::pair("1007", "Add friend")}) {
        Open(Player(user));
        EXPECT_EQ(Offers(), offers) << user;
        EXPECT_FALSE(Find("pencils"));
    }
    Open(mila);
    // The second id is Mila's own with a capital A, and it has to be recognised as hers all the
    // same.
    for (const std::string& me : {mila, Player("A11")}) {
        Show(ViewNames::Profile, {.initData = ProfileViewData{me}}); // a link may have capitals
        EXPECT_FALSE(Find("others")) << me;
        EXPECT_TRUE(Find("pencils") && Find("creatorCode")) << me;
    }
}

TEST_F(ProfileDialogTest, APendingRequestDoesntBlockOtherProfiles) {
    Open(Player("1007"));
    // The request stays unanswered, so the dialog shows "waiting" in place of the buttons.
    Break("/players/me/friends", "hold");
    Tap("buttonAddFriend");
    EXPECT_EQ(Offers(), "");
    EXPECT_TRUE(Find("waiting"));
    // The request for the first player is still open when the second profile appears. The waiting
    // state must belong to the player and not to the dialog.
    UIManager::Instance()->Hide(ViewNames::Profile);
    Show(ViewNames::Profile, {.initData = ProfileViewData{Player("b22")}});
    EXPECT_EQ(Offers(), "Remove friend");
    EXPECT_FALSE(Find("waiting"));
}

TEST_F(ProfileDialogTest, ButtonsChangeTheFriendship) {
    Open(Player("1002"));
    Tap("buttonBlock");
    // Blocking has to be confirmed, while unblocking happens at once.
    Tap("ok");
    ASSERT_TRUE(RunUntil([] { return Offers() == "Unblock"; }));
    Tap("buttonUnblock");
    ASSERT_TRUE(RunUntil([] { return Offers() == "Add friend"; }));
    // Taps at a fixed position follow, so input must be accepted again first.
    RunUntil([] { return !EventSystem::IsPaused(); });
    // The place is remembered because the button disappears after the first tap. Four quick taps
    // must end in one sent request and mustn't hit the button that takes its place.
    const Vec2 button = PlaceOf(*Find("buttonAddFriend"));
    for (int i = 0; i < 4; ++i) Hands::Tap(button);
    ASSERT_TRUE(RunUntil([] { return Offers() == "Remove request"; }));
    Hands::Tap(button); // a late tap, where another button is now
    RunUntil([] { return !EventSystem::IsPaused(); });
    EXPECT_EQ(Offers(), "Remove request");
    Tap("buttonRemoveFriend");
    ASSERT_TRUE(RunUntil([] { return Offers() == "Add friend"; }));

    Open(Player("b22"));
    Tap("buttonRemoveFriend");
    ASSERT_TRUE(Sees(ViewNames::CommonConfirmPopup)) << "a single tap mustn't remove a friend";
}

TEST_F(ProfileDialogTest, ShowsTheBestBadgeOfEachCategory) {
    Open(mila);
    std::string badges;
    // The five ids listed here match the number in the heading. The main badge is read from a view
    // of its own.
    for (const AchievementView* badge : Find("badges")->GetComponentsInChildren<AchievementView>())
        badges += badge->GetData()->id + " ";
    EXPECT_EQ(badges, "streak collector rich generous loyal ");
    EXPECT_EQ(TextOf("textCollected"), "Achievements <color=accent-dark>(5)</color>");
    EXPECT_EQ(Find("mainAchievementView")->GetComponent<AchievementView>()->GetData()->id, "first-win");
}

TEST_F(ProfileDialogTest, ShowsTheRoleInTheGuild) {
    Open(Player("b22"));
    // Open() loads no guild data, so the role may appear later than the rest.
    EXPECT_TRUE(RunUntil([] { return TextOf("textRole") == "Leader"; }));
    EXPECT_EQ(TextOf("textCP"), "Contribution points: 60");
    Open(Player("d44"));
    EXPECT_TRUE(Find("noGuild"));
}

TEST_F(ProfileDialogTest, ARefusedChoiceIsUndone) {
    Open(mila);
    Break("/v1/profile", "status");
    Tap("buttonChangeVexo");
    ASSERT_TRUE(Sees(ViewNames::MyVexos));
    Tap("buttonSelect");
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    Tap("ok");
    ASSERT_TRUE(Sees(ViewNames::Profile));
    // The dialog and the store are checked separately, since either of them could keep the refused
    // choice.
    EXPECT_EQ(Vexo(), "101");
    EXPECT_EQ(Mine().favouriteVexo, 101);
}

TEST_F(ProfileDialogTest, ALostResponseIsFollowedByAReload) {
    Open(mila);
    // Unlike a refusal, a cut response leaves open whether the name was saved. The player sees an
    // error, and the reload then brings the new name from the server.
    Break("/v1/profile", "cut");
    Tap("buttonChangeName");
    ASSERT_TRUE(Sees(ViewNames::CommonPromt));
    Tap("inputField");
    // Moves the cursor behind the current name, so that " II" is appended.
    Press(Key::End);
    Type(" II");
    Tap("submit");
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    EXPECT_TRUE(RunUntil([] { return Mine().name == "Mila Marrow II"; }));
}

TEST_F(ProfileDialogTest, BlankNamesAreIgnored) {
    Open(mila);
    // The second name is blank only after its tags are removed.
    for (const char* name : {" ", "<b> </b>"}) {
        Tap("buttonChangeName");
        ASSERT_TRUE(Sees(ViewNames::CommonPromt));
        Find("inputField")->GetComponent<InputField>()->SetText(name);
        Tap("submit");
        ASSERT_TRUE(Sees(ViewNames::Profile));
        EXPECT_EQ(TextOf("textName"), "Mila Marrow") << name;
    }
}

TEST_F(ProfileDialogTest, LinksOpenAProfile) {
    // Shows the parsed link as text. A link has an id and a flag: "True" counts despite its
    // capital, "perhaps" counts as false, and a third part makes the whole link invalid, which
    // gives an empty id.
    const auto read = [](const std::vector<std::string>& texts) {
        const ProfileViewData data = ProfileViewData::FromLink(texts);
        return data.userId + (data.isIngame ? " in a battle" : "");
    };
    EXPECT_EQ(read({"abc", "True"}), "abc in a battle");
    EXPECT_EQ(read({"abc", "perhaps"}), "abc");
    EXPECT_EQ(read({"abc", "true", "more"}), "");
}

TEST_F(ProfileDialogTest, AMissingProfileCanBeLoadedWithRetry) {
    // The `true` marks a profile opened during a battle. Nothing has loaded this player before, so
    // the card can't be shown until a retry requests it.
    Show(ViewNames::Profile, {.initData = ProfileViewData{Player("b22"), true}});
    EXPECT_FALSE(Find("card"));
    EXPECT_EQ(CountRequests("/v1/players/profile"), 0) << "battles request no profiles";
    Tap("retry");
    EXPECT_TRUE(RunUntil([] { return Find("card"); }));
    EXPECT_TRUE(RunUntil([] { return TextOf("textName") == "Otto Quill"; }));
}

} // namespace
