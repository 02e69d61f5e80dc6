/*
 * Fills the popup from the tag it is opened with: the icon, two texts whose keys are built from
 * the tag, and the creatures of the session's team that carry it.
 */
#include "modes/coliseum/CCCollectibleDetailView.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "mixer/FigureBuilderUtil.h"
#include "models/creatures/GenesDecoder.h"
#include "modes/coliseum/SessionTeam.h"
#include "roster/TeamTags.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"

#include <algorithm>

REFLECT(CCCollectibleDetailView, BaseUIView) {
    FIELDS(tagIcon, tagNameText, conditionText, figures, textNoVexos);
}

void CCCollectibleDetailView::OnBeforeShow(const std::string& tag) {
    tagIcon->Show({tag});
    tagNameText->SetText(LocText::Get("locid.coliseum.collectible." + tag));
    conditionText->SetText(LocText::Get("locid.coliseum.collectible." + tag + ".condition"));
    std::vector<TeamMemberData> rare;
    if (const auto team = GetSessionTeam()) rare = team->fighters;
    // Each fighter is checked as a team of one, so the tags are its own and not those of its
    // teammates.
    std::erase_if(rare, [&](const TeamMemberData& member) {
        const auto tags = FigureBuilderUtil::GetTeamSeasonTags({GenesDecoder::ParseGenes(member.genes512)});
        return std::ranges::count(tags, tag) == 0;
    });
    textNoVexos->SetActive(rare.empty());
    constexpr bool isPlaying = true;
    // Figures beyond the matches are hidden: with one match, the first figure shows it and the
    // others go.
    for (std::size_t i = 0; i < figures.size(); ++i) {
        figures[i]->GetObject()->SetActive(i < rare.size());
        if (i < rare.size()) figures[i]->SetData(rare[i].GetVexoData(), isPlaying);
    }
}
