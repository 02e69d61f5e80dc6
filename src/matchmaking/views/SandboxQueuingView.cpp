/*
 * Turns the typed settings into a sandbox battle request. StartRequest launches the coroutine
 * Request, which parses the text, builds the teams as JSON, waiting for creature data where
 * needed, and hands them to the matchmaking. The start button is disabled meanwhile, and isQueuing
 * is set only once the request has been made. Errors end up in the status message and enable the
 * button again.
 */
#include "matchmaking/views/SandboxQueuingView.h"

#include "app/Main.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "matchmaking/views/RequestText.h"
#include "matchmaking/views/SandboxTeams.h"
#include "models/LocalPlayerProfile.h"
#include "models/creatures/TeamData.h"
#include "store/GameServerAPI.h"

#include <stdexcept>

REFLECT(SandboxQueuingView, BaseQueuingView) {
    FIELDS(inputRequest, statusMessage, startButton);
    METHODS(StartRequest);
}

static std::vector<std::string> SplitList(const std::string& list) {
    if (list.empty()) return {};
    const auto entries = Letters::Split(list, ',');
    return {entries.begin(), entries.end()};
}

// An empty ID selects the player's active team.
void SandboxQueuingView::OnBeforeShow(const std::string& teamId) {
    currentTeamId = teamId.empty() ? LocalPlayerProfile::Instance()->GetCommonData().activeTeam : teamId;
}

void SandboxQueuingView::OnShown() {
    BaseQueuingView::OnShown();
    requestingText = Connecting;
    statusMessage->SetText("");
    startButton->SetInteractable(!isQueuing);
}

void SandboxQueuingView::StartRequest() {
    Request();
}

Task<> SandboxQueuingView::Request() {
    const RequestText request(inputRequest->GetText());
    const std::string host = request.Get("host");
    // Without a host there is nowhere to send the request, so the press has no effect.
    if (host.empty()) co_return;
    statusMessage->SetText("Connecting...");
    startButton->SetInteractable(false);
    try {
        constexpr std::size_t teamSize = 3;
        const auto savedTeam = GameServerAPI::Store()->GetTeams()->GetTeamState(currentTeamId);
        const bool isSavedTeamComplete = savedTeam && savedTeam->fighters.size() >= teamSize;
        std::vector<std::string> vexos = SplitList(request.Get("vexos"));
        // Any count but three falls back on the saved team, so it must be complete for zero, two
        // or five entries alike. With exactly three, it may even be unknown.
        const bool needsSavedTeam = vexos.size() != teamSize;
        if (needsSavedTeam && !isSavedTeamComplete)
            throw std::runtime_error("the team is unknown or incomplete");
        // Only the first three members are used. Their IDs carry no marks, so each gets its basic
        // cards, and the list now has the size that the next branch expects.
        if (vexos.empty()) { // builds the saved team like a custom one
            for (std::size_t i = 0; i < teamSize; ++i) vexos.push_back(savedTeam->fighters[i].fighterId);
        }
        Json first;
        if (vexos.size() == teamSize) {
            const auto building = SandboxTeams::CreateCustomTeamQueueData(vexos);
            first = co_await building;
        } else { // the request lists too few or too many, so the saved team is used
            constexpr bool useLevel2 = false;
            first = SandboxTeams::CreateTeamQueueData(*savedTeam, useLevel2);
        }
        Json teams{{"team", first}};
        const std::vector<std::string> bots = SplitList(request.Get("bots"));
        if (!bots.empty()) { // otherwise the server picks the opponents
            const auto building = SandboxTeams::CreateCustomTeamQueueData(bots);
            const Json second = co_await building;
            teams.Set("bot_team", Json::List({second}));
        }
        // The view may have been closed while the coroutine was waiting. Nothing is requested
        // then, and OnShown sets the button anew at the next opening.
        if (!IsOpen()) co_return;
        Main::Log("Sandbox teams: {}", teams.ToText());
        MatchMakingService().RequesteMatch({.matchMode = MMRequest::MatchMode::Sandbox,
                                            .sandboxHost = host + "/rpc/matchmaking/sandbox",
                                            .sandboxPayload = teams.ToText()});
        // Comes last, so that after an exception isQueuing is still false and the developer can
        // try again.
        isQueuing = true;
    } catch (const std::exception& error) {
        statusMessage->SetText(error.what());
        startButton->SetInteractable(true);
    }
}

void SandboxQueuingView::ShowProgress(std::string_view textKey) {
    statusMessage->SetText(std::string(textKey));
}
