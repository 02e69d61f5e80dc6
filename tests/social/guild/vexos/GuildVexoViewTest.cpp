/*
 * Checks a card that describes one guild Vexo and a badge that shows up while a Vexo is lent to
 * the guild. The first test gives a single card a table of statuses and dates, measured against a
 * fixed server time, and compares the texts. The second one changes the guild through store
 * actions and looks at whether the badge's child object is active. Both components are created
 * directly below the UIManager's object, without opening a view.
 */
#include "ui/creatures/GuildVexoView.h"

#include "SignedIn.h"
#include "app/Main.h"
#include "models/StateModel.h"
#include "store/actions/GuildActions.h"
#include "ui/creatures/GuildVexoBadge.h"
#include "ui/framework/UIHelper.h"

namespace {

class GuildVexoViewTest : public SignedIn {
protected:
    // The first label with this object name wins. Without a match the result is "", so expecting a
    // longer text also proves that the label exists.
    static std::string TextIn(const Component* view, const char* name) {
        for (const Label* label : view->GetObject()->GetComponentsInChildren<Label>()) {
            if (label->GetObject()->name == name) return label->GetText();
        }
        return "";
    }
};

TEST_F(GuildVexoViewTest, EachStatusSaysHowLongItLasts) {
    constexpr std::int64_t now = 1'800'000'000, hours = 3600;
    // The remaining time is 2 * 3600 + 300 = 7500 seconds, which the card has to split into 2h and
    // 5m.
    const Date past = Date::FromSeconds(now - 10), later = Date::FromSeconds(now + 2 * hours + 300);
    const Date never = StateModel::Never();
    using enum GuildVexoStatus;
    const struct {
        GuildVexoStatus status;
        Date updatedAt, validUntil;
        const char* text;
    } cases[] = {
        {coming, past, later, "On the board in 2h\u00A05m"},
        {coming, past, past, "On its way"},
        {GuildVexoStatus::free, Date::FromSeconds(now - 2 * hours), past, "On the board for 2h"},
        {GuildVexoStatus::free, {}, never, "Free"}, // like the guild's own Vexos
        {supporting, past, later, "Helps for another 2h\u00A05m"},
        {supporting, past, Date::FromSeconds(now + 3'000'000), "Helps for another >30d"},
        {supporting, {}, never, "Helps you"},
        {wait_to_renew, past, later, "Extend within 2h\u00A05m"},
        {leaving, past, later, "Off the board in 2h\u00A05m"},
    };
    auto* card = UIHelper::New<GuildVexoView>("Components/GuildVexoCard", UIManager::Instance()->GetObject());
    for (const auto& one : cases) {
        // Set again for each case, because waiting for the owner's name below can take time and
        // the texts depend on the distance to `now`.
        Main::RecordServerTime(now);
        const bool isHelping = one.status == supporting || one.status == wait_to_renew;
        const GuildVexo vexo{.fighterID = 401,
                             .ownerID = otto,
                             .borrowerID = isHelping ? mila : "",
                             .status = one.status,
                             .updatedAt = one.updatedAt,
                             .validUntil = one.validUntil};
        card->Setup(vexo, true, false, false);
        EXPECT_EQ(TextIn(card, "tmpStatus"), one.text);
        // The name may arrive later, while the status text has to be right immediately after
        // Setup().
        EXPECT_TRUE(
            RunUntil([&] { return TextIn(card, "tmpOwner") == (isHelping ? "Mila Marrow" : "Otto Quill"); }));
    }
}

TEST_F(GuildVexoViewTest, TheBadgeIsVisibleWhileTheVexoIsInTheVault) {
    auto* badge =
        UIHelper::New<GuildVexoBadge>("Components/GuildVexoBadge", UIManager::Instance()->GetObject());
    badge->Setup(101);
    const auto isSeen = [badge] {
        // The badge gets a few frames to react to the store before its state is read.
        for (int i = 0; i < 3; ++i) Frame::Run(0.01);
        return badge->GetObject()->Find("view")->IsActive();
    };
    Finish(StoreActions::Guild_CheckUserGuild(mila));
    EXPECT_FALSE(isSeen());
    Finish(StoreActions::Guild_LendVexos({101}));
    EXPECT_TRUE(isSeen());
    // Leaving the guild must hide the badge without another Setup().
    Finish(StoreActions::Guild_Leave());
    EXPECT_FALSE(isSeen());
}

} // namespace
