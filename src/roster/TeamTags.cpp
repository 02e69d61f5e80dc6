/*
 * Switches badges on or off according to a list of tags, then lets Check decide whether the whole
 * element is visible. The main variant computes the tags from the default team's genes each time
 * it's enabled.
 */
#include "roster/TeamTags.h"

#include "content/creatures/GenesFetcher.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "mixer/FigureBuilderUtil.h"
#include "ui/creatures/DefaultTeam.h"

#include <algorithm>

REFLECT(TeamTags, Component) {
    FIELDS(tagMystic, tagOrigin, tagXmas, tagJapan);
}
REFLECT(MainTeamTags, TeamTags) {
    FIELDS(root);
}

void TeamTags::Show(const std::vector<std::string>& tags) {
    for (const auto& [name, sign] : {std::pair("mystic", tagMystic), std::pair("origin", tagOrigin),
                                     std::pair("xmas", tagXmas), std::pair("japan", tagJapan)})
        sign->SetActive(std::ranges::count(tags, name) > 0);
    Check(!tags.empty());
}

void TeamTags::Check(bool hasAny) {
    GetObject()->SetActive(hasAny);
}

void MainTeamTags::OnEnabled() {
    std::vector<WideInt> genes;
    if (const auto team = DefaultTeam::Get()) {
        for (const TeamMemberData& member : team->fighters)
            genes.push_back(GenesFetcher::GetKnownGenes(member.fighterId));
    }
    Show(FigureBuilderUtil::GetTeamSeasonTags(genes));
}

void MainTeamTags::Check(bool hasAny) {
    // Switches `root` instead of the component's own object. If that were inactive, OnEnabled
    // couldn't refresh the badges the next time.
    root->SetActive(hasAny);
}
