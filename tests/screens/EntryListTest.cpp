/*
 * Checks what a list says while its entries are being loaded. Until an answer arrives it is
 * neither empty nor failed, after an error it offers to retry, and once its view is closed it
 * reports nothing. The practice server's faults produce late errors, so that each state lasts long
 * enough to be seen.
 */
#include "ui/loading/EntryList.h"

#include "SignedIn.h"

#include <set>

namespace {

using EntryListTest = SignedIn;

TEST_F(EntryListTest, OnlyALoadedListIsCalledEmpty) {
    // Switching players empties the personal slices, so nothing is loaded yet.
    SignIn("careful@practice.test");
    SignIn("player@practice.test");
    Profile().SyncTeams({});
    for (const auto& [view, path] : {std::pair(ViewNames::MailBox, "/mails/players/me"),
                                     std::pair(ViewNames::MyTeams, "/players/me/teams"),
                                     std::pair(ViewNames::TournamentHub, "/tournaments"),
                                     std::pair(ViewNames::BlockList, "/friends/block")}) {
        SCOPED_TRACE(view);
        // This view sends two requests to its path, so both must fail before the retry can
        // succeed.
        const int questions = view == ViewNames::TournamentHub ? 2 : 1;
        const Json fault{
            {"path", path}, {"do", "status"}, {"status", 500}, {"seconds", 1}, {"times", questions}};
        server.Command("faults", fault.ToText());
        const auto* list = Show(view)->GetComponentInChildren<EntryList>();
        EXPECT_EQ(list->GetMode(), LoadingScrollerMode::Loading);
        std::set<std::string> said;
        const auto listenUntil = [&](auto condition) {
            return RunUntil([&] {
                said.insert(TextOf("message") + TextOf("panelEmpty"));
                return condition();
            });
        };
        EXPECT_TRUE(listenUntil([&] { return list->GetMode() == LoadingScrollerMode::Failed; }));
        Tap("retry");
        EXPECT_TRUE(listenUntil([&] { return list->GetItemCount() > 0; }));
        // The set is sorted, so the empty text comes first. A claim that the list is empty, even
        // for one frame, would add a third element.
        EXPECT_THAT(said, testing::ElementsAre("", "This list couldn't be read."));
        UIManager::Instance()->HideAll(LayerType::Panel);
    }
}

TEST_F(EntryListTest, AClosedListReportsNoErrors) {
    const auto* list = Show(ViewNames::MailBox)->GetComponentInChildren<EntryList>();
    ASSERT_TRUE(RunUntil([&] { return list->GetItemCount() > 0; }));
    server.Command("faults",
                   R"({"path": "/mails/players/me", "do": "status", "status": 500, "seconds": 0.5})");
    Press(Key::F5);
    // Hidden before the delayed error arrives, half a second after the request.
    UIManager::Instance()->Hide(ViewNames::MailBox);
    EXPECT_TRUE(RunUntil([&] { return list->GetMode() == LoadingScrollerMode::Failed; }));
    EXPECT_EQ(Toast(), "");
}

} // namespace
