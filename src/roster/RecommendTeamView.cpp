/*
 * Wraps a MyTeamEntry for an offered team, which needn't be in the store, and passes on taps
 * together with the team's data.
 */
#include "roster/RecommendTeamView.h"

#include "engine/core/Reflect.h"
#include "roster/MyTeamEntry.h"

REFLECT(RecommendTeamView, Component) {
    FIELDS(teamEntry);
}

void RecommendTeamView::Setup(const TeamData& team) {
    teamData = std::make_shared<const TeamData>(team);
    teamEntry->SetInfo(teamData);
    teamEntry->onClick.Set(this, [this] { onClick(*teamData); });
}

void RecommendTeamView::SetSelected(bool value) {
    teamEntry->SetSelected(value);
}
