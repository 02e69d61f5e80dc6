#include "roster/RecommendTeamView.h"

#include "engine/core/Reflect.h"
#include "roster/MyTeamEntry.h"

REFLECT(RecommendTeamView, Component) {
    FIELDS(teamEntry);
    METHODS(OnClick, OnSelect);
}

void RecommendTeamView::Setup(const TeamData& team) {
    teamData = std::make_shared<const TeamData>(team);
    teamEntry->SetInfo(teamData);
}

void RecommendTeamView::SetSelected(bool value) {
    teamEntry->SetSelected(value);
}
