/*
 * Draws the session's team, or the default team if there is none, and marks the cursed creature.
 * Refresh settles on one team first, then takes the title and the figures from it. It is
 * registered in the first frame.
 */
#include "modes/coliseum/CCTeamView.h"

#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/LocalPlayerProfile.h"
#include "models/modes/ColiseumData.h"
#include "modes/coliseum/SessionTeam.h"
#include "store/GameServerAPI.h"
#include "ui/creatures/DefaultTeam.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"

REFLECT(CCTeamView, Component) {
    FIELDS(teamName, figures, fighterPointer);
}

// Without a team, the title is empty if the profile names an active one, and the failure text
// appears if it doesn't.
static std::string GetTitle(const std::optional<TeamData>& team) {
    if (team) return team->name;
    const bool isChosen = !LocalPlayerProfile::Instance()->GetCommonData().activeTeam.empty();
    return isChosen ? "" : LocText::Get("locid.message.team.validation.failed");
}

void CCTeamView::OnFirstFrame() {
    DefaultTeam::Follow<ColiseumData>(this, &CCTeamView::Refresh);
}

void CCTeamView::Refresh() {
    std::optional<TeamData> team = GetSessionTeam();
    const auto defaultTeam = DefaultTeam::Get();
    if (!team && defaultTeam) team = *defaultTeam;
    teamName->SetText(GetTitle(team));

    const auto session = GameServerAPI::Store()->GetColiseum();
    // At first, one fighter has cursed cards, which the player has to replace.
    const bool isCursing = session->sessionStatus == ColiseumStatus::selecting_parts;
    fighterPointer->SetActive(isCursing);
    constexpr bool isPlaying = true;
    for (std::size_t i = 0; i < figures.size(); ++i) {
        Vexo2dSkeletonGraphic& figure = *figures[i];
        const bool hasFighter = team && i < team->fighters.size();
        figure.GetObject()->SetActive(hasFighter);
        if (!hasFighter) continue;
        const VexoData vexo = team->fighters[i].GetVexoDataWithChosenParts();
        // Skips figures that already show this creature with these genes. The id alone wouldn't
        // do, since replacing a card changes the genes of the same creature.
        if (figure.GetVexoId() != std::to_string(vexo.id) || figure.GetGenesStr() != vexo.genes)
            figure.SetData(vexo, isPlaying);
        // The pointer is placed on the figure whose creature has the id in `randomFighter`.
        if (isCursing && vexo.id == session->randomFighter)
            fighterPointer->GetRectTransform()->SetAnchoredPosition(
                figure.GetObject()->GetRectTransform()->GetAnchoredPosition());
    }
}
