/*
 * Draws one milestone by comparing the wins it needs with the player's own wins.
 */
#include "modes/minitournament/MiniTournamentLine.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/NumberText.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

REFLECT(MiniTournamentLine, Component) {
    FIELDS(iconReward, textPoints, textPlayers, objReward, objReached, objCurrent);
}

void MiniTournamentLine::Setup(const std::string& type, const MiniTournamentMilestone& milestone, int wins) {
    iconReward->SetSprite(UIHelper::Assets().GetMiniRewardSprite(type, milestone.points));
    textPoints->SetText(LocText::Format("locid.minitour.wins", {milestone.points}));
    textPlayers->SetText(NumberText::Group(milestone.counter));
    const int neededWins = milestone.points;
    // With 3 wins, the milestone for 2 is reached, the one for 3 is both reached and current, and
    // the one for 5 shows its reward if it has one.
    objReached->SetActive(neededWins <= wins);
    objReward->SetActive(milestone.hasReward && neededWins > wins);
    objCurrent->SetActive(neededWins == wins);
}
