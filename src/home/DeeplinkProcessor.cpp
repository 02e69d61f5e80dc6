/*
 * Takes links from a shared static queue and opens the screen that each one asks for. A link's "f"
 * field selects a function from a small table, and its "q" field is passed on as the argument. The
 * queue keeps its links until OnFrame runs here.
 */
#include "home/DeeplinkProcessor.h"

#include "app/kit/DeeplinkContainer.h"
#include "battle/replay/BattleReplayController.h"
#include "config/ViewNames.h"
#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/NumberText.h"
#include "matchmaking/views/HomeMatchMakingView.h"
#include "modes/tournaments/TournamentDetailViewData.h"
#include "ui/framework/ViewDoor.h"
#include "ui/people/ProfileViewData.h"
#include "ui/widgets/texts/LinkOpener.h"

#include <algorithm>

REFLECT(DeeplinkProcessor, Component) {}

namespace {

void ReplayBattle(const std::string& battleId) {
    if (BattleReplayController::IsBattleId(battleId)) BattleReplayController::OfferReplay(battleId);
}

void ShowGuild(const std::string& id) {
    ViewDoor::OpenPage(ViewNames::Guild, id);
}
void ShowTournament(const std::string& id) {
    // Text that isn't a number opens nothing.
    if (const auto number = NumberText::Parse<int>(id))
        ViewDoor::OpenPage(ViewNames::TournamentDetail, TournamentDetailViewData{*number});
}
void ShowProfile(const std::string& userId) {
    UIManager::Instance()->Show(ViewNames::Profile, {.initData = ProfileViewData{userId}});
}

/// Whether the view starts searching for a battle as soon as it is shown.
bool StartsSearch(const std::string& view) {
    // The name comes from the link and may match no layout, so its existence is checked first. The
    // component is looked up on the layout's template, without opening the view.
    const std::string path = "views/" + view;
    const auto layout = Layout::Exists(path) ? Layout::Get(path) : nullptr;
    return layout && layout->GetTemplate().GetComponent<HomeMatchMakingView>();
}

// A path can name several views, and a single one that starts a search is enough to drop the whole
// link.
void ShowViews(const std::string& path) {
    // Links may come from strangers, and a lost battle lowers the player's rank.
    if (std::ranges::any_of(LinkOpener::FindViewNames(path), &StartsSearch))
        return Log::Warning("Ignoring a deep link that would start the search for a battle");
    LinkOpener::GotoPath(path);
}

// Links select an entry by its exact name, so renaming one here stops the links that use it from
// working.
constexpr struct {
    const char* name;
    void (*open)(const std::string& argument);
} functions[] = {{"rpl", ReplayBattle},
                 {"gld", ShowGuild},
                 {"tour", ShowTournament},
                 {"prf", ShowProfile},
                 {"ui", ShowViews}};

} // namespace

void DeeplinkProcessor::OnFrame() {
    if (DeeplinkContainer::links.empty()) return;
    // This must be a copy, since clear() destroys the element that a reference would point to.
    const Json link = DeeplinkContainer::links.front();
    // The player expects a single screen, so the remaining links are dropped.
    DeeplinkContainer::links.clear();
    ProcessDeeplink(link);
}

void DeeplinkProcessor::ProcessDeeplink(const Json& link) {
    const std::string& argument = link["q"].Text();
    if (argument.empty()) return;
    for (const auto& [name, open] : functions) {
        // A name that isn't in the table matches nothing, and the link is ignored.
        if (link["f"].Text() == name) open(argument);
    }
}
