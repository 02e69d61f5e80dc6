/*
 * Takes a signed-in player through the parts of the profile that can be changed: creator codes,
 * banners, badges and the name, and also checks the reputation levels. The fixture loads Mila's
 * profile and the season first, because tests read them from the store. The view tests pass init
 * data to Show(), tap objects by name and then compare texts, the store or the value given to a
 * callback. The reputation tests open no view and ask ReputationConfig directly.
 */
#include "SignedIn.h"
#include "app/constants/ContentConfigKeys.h"
#include "content/DataHub.h"
#include "engine/data/JsonRecord.h"
#include "models/GameProfilesData.h"
#include "models/economy/SeasonInfo.h"
#include "social/profile/AchievementCollectionView.h"
#include "social/profile/SelectBannerView.h"
#include "store/actions/AccountActions.h"
#include "store/actions/ModeActions.h"
#include "store/config/ReputationConfig.h"
#include "store/slices/GameProfilesReducer.h"
#include "ui/people/AchievementView.h"
#include "ui/people/BannerView.h"
#include "ui/people/ProfileViewData.h"

namespace {

/// The parts of a profile that only its owner sees. The player is Mila.
class OwnProfileTest : public SignedIn {
protected:
    OwnProfileTest() {
        Finish(StoreActions::GetGameProfiles({mila}));
        Finish(StoreActions::GetSeason());
    }

    // Changes the store without asking the server, so that any start date can be tried. The
    // current profile is copied and only the code and its date are replaced. The result is
    // dispatched as JSON text for the profile reducer, and one frame lets the open view show it.
    static void SupportSince(const std::string& code, const Date& since) {
        GameProfilesData all;
        const auto mine = std::make_shared<GameProfile>(*State().GetMyProfile());
        mine->usingReferral = code;
        mine->referredAt = since;
        all.entries[mila] = mine;
        GameServerAPI::DispatchNoWait(
            StoreActions::RestoreData(GameProfilesReducer::Name(), JsonRecord::ToText(all)));
        Frame::Run();
    }
    // A failed ASSERT_TRUE leaves only this helper, not the calling test. The profile must be on
    // top when it is called.
    static void EnterCode(const std::string& code) {
        Tap("buttonEnter");
        ASSERT_TRUE(Sees(ViewNames::CommonPromt));
        Tap("inputField");
        Type(code);
        Tap("submit");
    }
    template <class View>
    static std::vector<View*> ViewsBelow(const char* name) {
        return Find(name)->GetComponentsInChildren<View>();
    }
};

TEST_F(OwnProfileTest, SupportingACreatorCanEndInTheNextSeason) {
    Show(ViewNames::Profile, {.initData = ProfileViewData{mila}});
    EXPECT_TRUE(Find("panelNotSupporting"));
    const Date start = State().GetSeason()->startAt;
    // The last millisecond of the earlier season. Support from then can be stopped, but support
    // that began exactly at `start` belongs to the current season and can't.
    const Date before{start.milliseconds - 1};
    for (const auto& [since, canStop] :
         {std::pair(before, true), std::pair(start, false), std::pair(Date::Now(), false)}) {
        SupportSince("OTTO", since);
        EXPECT_EQ(TextOf("textTheirCode"), "OTTO");
        EXPECT_EQ(Find("panelStopable") != nullptr, canStop);
        EXPECT_EQ(Find("panelNonStopable") != nullptr, !canStop);
    }
}

TEST_F(OwnProfileTest, PlayersCantSupportThemselves) {
    Show(ViewNames::Profile, {.initData = ProfileViewData{mila}});
    EnterCode("MILA");
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    Tap("ok");
    // Closing the error has to lead back to the same profile, where the next code is entered.
    ASSERT_TRUE(Sees(ViewNames::Profile));
    EnterCode("OTTO");
    EXPECT_TRUE(RunUntil([] { return Find("panelNonStopable"); }));
    EXPECT_EQ(TextOf("textTheirCode"), "OTTO");
    Finish(StoreActions::RemoveCreatorCode());
    EXPECT_EQ(State().GetMyProfile()->usingReferral, "OTTO") << "the server refuses until the season is over";
}

TEST_F(OwnProfileTest, BoughtBannersComeFirst) {
    // Two default banners and one premium banner each for seasons 2 and 3. The `subKind` of a
    // premium banner is matched with the season of a bought pass.
    DataHub::Insert(ContentConfigKeys::Tags::ConfigBanners,
                    std::make_shared<DataHub::Text>(
                        R"([{"id": "beast", "spriteName": "beast", "kind": "default"},)"
                        R"( {"id": "plant", "spriteName": "plant", "kind": "default"},)"
                        R"( {"id": "season-2", "spriteName": "season-2", "kind": "premium", "subKind": 2},)"
                        R"( {"id": "season-3", "spriteName": "season-3", "kind": "premium", "subKind": 3}])"),
                    true);
    // Declared outside `open`, since the callback writes to it when the save button is tapped,
    // long after that lambda has returned.
    std::string chosen;
    // Opens the view with "plant" as the current banner, waits until loading is over and returns
    // the ids in their shown order. The selected one gets a star, as in "beast plant* ". The view
    // has to be hidden before the next call.
    const auto open = [&] {
        const Callback<const std::string&> take([&](const std::string& id) { chosen = id; });
        Show(ViewNames::SelectBanner, {.initData = SelectBannerView::ViewData{"plant", take}});
        EXPECT_TRUE(RunUntil([] { return !Find("waiting"); }));
        std::string ids;
        for (const BannerView* banner : ViewsBelow<BannerView>("userBanners"))
            ids += banner->GetId() + (banner->IsSelected() ? "* " : " ");
        return ids;
    };
    // A failed request must still leave the default banners to choose from, and it mustn't be
    // remembered as an empty list of purchases.
    Break("/v1/seasons/user-battle-pass", "status");
    EXPECT_EQ(open(), "beast plant* ");
    UIManager::Instance()->Hide(ViewNames::SelectBanner);
    EXPECT_EQ(open(), "season-3 beast plant* ") << "requested again after the failure";
    UIManager::Instance()->Hide(ViewNames::SelectBanner);
    // Season 2 is given first here, but the view is expected to show season 3 first.
    const Json bought =
        Json::List({{{"season", 2}, {"type", "premium"}}, {{"season", 3}, {"type", "premium"}}});
    server.Command("config", Json{{"players", {{mila, {{"earlierPasses", bought}}}}}}.ToText());
    EXPECT_EQ(open(), "season-3 season-2 beast plant* ") << "a new purchase is found";

    const Button* save = Find("buttonSave")->GetComponent<Button>();
    // There is nothing to save while the selection is still the current banner.
    EXPECT_FALSE(save->IsInteractable());
    // Index 0 is "season-3", by the order checked above.
    ViewsBelow<BannerView>("userBanners")[0]->OnClick();
    EXPECT_TRUE(save->IsInteractable());
    Tap("buttonSave");
    EXPECT_EQ(chosen, "season-3");
}

TEST_F(OwnProfileTest, PlayersChooseTheirBadgeAmongAll) {
    std::string chosen;
    const Callback<const GameProfile::Achievement&> take(
        [&](const GameProfile::Achievement& one) { chosen = one.id; });
    Show(ViewNames::AchievementCollection,
         {.initData = AchievementCollectionView::ViewData{.userId = mila, .onSelect = take}});
    const auto badges = ViewsBelow<AchievementView>("badges");
    ASSERT_EQ(badges.size(), 6);
    EXPECT_EQ(badges[0]->GetData()->id, "streak");
    EXPECT_EQ(badges[5]->GetData()->id, "loyal");
    // One click both hands over the badge and leaves the view. Unlike the banners, badges have no
    // save button.
    badges[1]->OnClick();
    EXPECT_EQ(chosen, "collector");
    EXPECT_NE(Seen(), ViewNames::AchievementCollection);
}

TEST_F(OwnProfileTest, HomeShowsTheNewName) {
    Show(ViewNames::HomeCentre, {.faderAlpha = 0, .tapFaderToClose = false});
    EXPECT_TRUE(RunUntil([] { return TextOf("profile/textName") == "Mila Marrow"; }));
    // The home view stays open during the change, so its label has to follow the store.
    Finish(StoreActions::UpdateMyGameProfile({.name = "Mila the Great"}));
    EXPECT_EQ(TextOf("profile/textName"), "Mila the Great");
    Tap("profile");
    EXPECT_TRUE(Sees(ViewNames::Profile));
}

TEST_F(OwnProfileTest, ReputationLevelsEndBeforeTheNextStarts) {
    const ReputationConfig config;
    // Find() returns null for a score below the first range, which becomes "none" here.
    const auto nameOf = [&](int score) {
        const auto* range = config.Find(score);
        return range ? range->name : "none";
    };
    EXPECT_EQ(nameOf(-1), "none");
    // The scores lie on both sides of each border: 499 is still the lower level and 500 already
    // the next, and likewise 1499 and 1500.
    EXPECT_EQ(nameOf(499), "<color=#969696>Unknown</color>");
    EXPECT_EQ(nameOf(500), "<color=#FF4545>Familiar</color>");
    EXPECT_EQ(nameOf(1499), "<color=#FFFA46>Distinguished</color>");
    EXPECT_EQ(nameOf(1500), "<color=#46FF90>Honored</color>");
}

TEST_F(OwnProfileTest, OnlyOurOwnReputationTextsAreTranslated) {
    LocalizationManager::SwitchLanguage("es");
    // The range is copied, because the temporary ReputationConfig is gone at the end of this
    // statement.
    const ReputationConfig::Range ours = *ReputationConfig().Find(500);
    EXPECT_EQ(ours.GetName(), "<color=#FF4545>Conocido</color>");
    EXPECT_THAT(ours.GetDesc(), testing::StartsWith("Cofres de ZLT"));
    // This name differs from ours only in its colour code, so the same word alone mustn't be
    // enough for a translation.
    const ReputationConfig::Range theirs{.name = "<color=#00FF00>Familiar</color>", .desc = "Ask Otto."};
    EXPECT_EQ(theirs.GetName() + theirs.GetDesc(), theirs.name + theirs.desc);
    // The language is switched through a static function, so it is put back for the tests that
    // follow.
    LocalizationManager::SwitchLanguage("en");
}

} // namespace
