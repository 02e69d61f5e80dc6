/*
 * Checks how the versus screen arranges the two sides of a battle. The fixture restores a login
 * and one known profile into the store, Show pushes a battle stage to the local profile and builds
 * the view on it, and Read fetches the labels of a card. The stage has to be pushed before the
 * view is created, since the view takes its battle from there.
 */
#include "../../engine/platform/FreshFolder.h"

#include "app/Installation.h"
#include "app/kit/Locator.h"
#include "battle/net/CardBattleStage.h"
#include "battle/net/RustBattleState.h"
#include "battle/net/state/BattleState.h"
#include "config/ViewNames.h"
#include "content/creatures/GenesFetcher.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Layout.h"
#include "engine/core/Resources.h"
#include "engine/ui/Label.h"
#include "localization/LocalizationManager.h"
#include "models/LocalPlayerProfile.h"
#include "store/GameServerAPI.h"
#include "store/actions/StoreActions.h"
#include "store/slices/GameProfilesReducer.h"
#include "store/slices/LoginStateReducer.h"
#include "ui/framework/UIHelper.h"

#include <gtest/gtest.h>

namespace {

const std::string me = "0x0000000000000000000000000000000000000a11";
const std::string other = "0x0000000000000000000000000000000000000b22";

/// Tests who is on which side of the versus screen.
class PvPLoadingViewTest : public FreshFolder {
protected:
    void SetUp() override {
        Clock::UseTestTime();
        Installation::Open();
        LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
        // Registered before any view is built and removed first in TearDown, so that it doesn't
        // outlast the test.
        Locator<GenesFetcher>::Set(std::make_shared<GenesFetcher>());
        Restore<LoginStateReducer>({{"userId", me}});
        // Only the player's own profile is stored, which leaves the opponent unknown until a test
        // adds one.
        Restore<GameProfilesReducer>({{"entries", {{me, {{"clientID", me}, {"name", "Mila"}}}}}});
    }
    void TearDown() override {
        Locator<GenesFetcher>::Set(nullptr);
        Frame::Shutdown();
        Layout::ClearCache();
        Resources::ClearFolders();
        Clock::UseDeviceTime();
    }

    template <class Reducer>
    static void Restore(const Json& stored) {
        GameServerAPI::DispatchNoWait(StoreActions::RestoreData(Reducer::Name(), stored.ToText()));
        // A dispatch isn't waited for, so a few frames give the new state time to reach the store
        // and an open view.
        for (int i = 0; i < 5; ++i) Frame::Run(0.05);
    }

    // Stage selects the kind of battle, and more holds what its constructor takes beyond the state
    // and the game. The first side always gets team "bot-one" and the second team "7", so a team
    // label reveals which side of the game a card shows.
    template <class Stage, class... More>
    void Show(const std::string& first, const std::string& second, More... more) {
        const BattleGameInfo game{.firstClientId = first,
                                  .firstTeamId = "bot-one",
                                  .secondClientId = second,
                                  .secondTeamId = "7",
                                  .fighters = {{.teamIndex = 0, .id = "1"}, {.teamIndex = 1, .id = "2"}}};
        const auto state = std::make_shared<RustBattleState>(std::make_shared<BattleState>());
        LocalPlayerProfile::Instance()->PushCardBattleStage(std::make_shared<Stage>(state, game, more...));
        view = UIHelper::New(ViewNames::PvPLoadingView, nullptr);
        Frame::Run(0.05);
    }
    /// Returns the label's text, or "hidden" if it isn't visible.
    std::string Read(const char* card, const char* name) const {
        // The label is looked up within its card, because both cards use the same label names. The
        // name must exist, as a missing label isn't handled here.
        const SceneObject* label = LayoutUtil::FindDeep(LayoutUtil::FindDeep(view, card), name);
        // A label counts as hidden if any of its parents is inactive, not just the label itself.
        return label->IsActiveInTree() ? label->GetComponent<Label>()->GetText() : "hidden";
    }

    Ref<SceneObject> view;
};

TEST_F(PvPLoadingViewTest, ShowsThePlayerOnTheFirstSide) {
    // Whichever side the game puts the player on, the view has to show them first.
    for (const bool isSecond : {false, true}) {
        Show<PvPBattleStage>(isSecond ? other : me, isSecond ? me : other);
        EXPECT_EQ(Read("firstPlayer", "textName"), "Mila");
        EXPECT_EQ(Read("secondPlayer", "textName"), "Mystery player") << "the profile isn't known";
        EXPECT_EQ(Read("firstTeam", "teamName"), "hidden");
    }
    const Json found{{"clientID", other}, {"name", "Otto"}};
    // The view isn't built again here, so the one already open has to follow the store.
    Restore<GameProfilesReducer>({{"entries", {{other, found}}}});
    EXPECT_EQ(Read("secondPlayer", "textName"), "Otto") << "the profile arrived late";
}

TEST_F(PvPLoadingViewTest, ReplaysShowTheTeams) {
    // The player is second in this game, so the sides are swapped and team "7" comes first. A
    // numeric team id is shown with a "#", and "bot-one" as it is.
    Show<CardBattleReplayStage>(other, me, std::string());
    EXPECT_EQ(Read("firstTeam", "teamName"), "#7");
    EXPECT_EQ(Read("secondTeam", "teamName"), "bot-one");
    EXPECT_EQ(Read("firstPlayer", "textName"), "hidden");

    // The added character makes a second id that isn't the player's either, so there is nobody to
    // put first and the game's own order stays.
    Show<CardBattleReplayStage>(other, other + "0", std::string());
    EXPECT_EQ(Read("firstTeam", "teamName"), "bot-one") << "the player isn't in this battle";
}

} // namespace
