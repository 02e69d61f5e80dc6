/*
 * Fills a team card with names and figures. Set keeps copies of the owner and the fighters: the
 * owner to recognise late name answers, the fighters so that the figures can be filled again
 * whenever the card is enabled. ShowMember needs no card, so other views can use it for single
 * figures.
 */
#include "ui/creatures/TeamAvatarView.h"

#include "app/kit/Locator.h"
#include "content/creatures/GenesFetcher.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/creatures/FighterIdUtil.h"
#include "models/creatures/TeamData.h"
#include "store/GameProfileStateCache.h"
#include "ui/figures/DynamicVexoFigure.h"

#include <fmt/ranges.h>

REFLECT(TeamAvatarView, Component) {
    FIELDS(teamName, ownerName, dynamicFigures, isOpponent);
}

void TeamAvatarView::Set(const TeamData& team, float figureScale) {
    vexoScale = figureScale;
    teamName->SetText(team.name.empty() ? LocText::Format("locid.team.nameless", {team.id}) : team.name);
    owner = team.owner;
    ownerName->SetText("");
    const auto showOwnerName = [this, id = owner](const std::string& name) {
        // If the card shows another owner's team by now, this name is too late and is ignored.
        if (id == owner) ownerName->SetText(name);
    };
    GameProfileStateCache::Instance()->GetProfileNameAsync(owner, {this, showOwnerName});
    fighters = team.fighters;
    FillAvatarGroup();
}

void TeamAvatarView::FillAvatarGroup() {
    for (std::size_t i = 0; i < dynamicFigures.size(); ++i) {
        DynamicVexoFigure& figure = *dynamicFigures[i];
        // With three figures and two fighters, the third figure is hidden. Fighters beyond the
        // number of figures aren't shown.
        figure.GetObject()->SetActive(i < fighters.size());
        if (i >= fighters.size()) continue;
        // In the artwork, figures face to the left.
        figure.GetTransform()->SetLocalScale({isOpponent ? vexoScale : -vexoScale, vexoScale});
        ShowMember(figure, fighters[i]);
    }
}

void TeamAvatarView::ShowMember(DynamicVexoFigure& figure, const TeamMemberData& member) {
    const std::string& id = member.fighterId;
    const bool isComputers = FighterIdUtil::IsNonPlayerId(id);
    // The genes of the computer's creatures can't be requested, so their records contain them.
    if (isComputers && !member.genes512.empty()) return figure.SetDataCustom(id, member.genes512);
    // Also reached by the computer's creatures whose record has no genes. The selected parts are
    // passed as one text, separated by commas.
    figure.SetData(id, fmt::format("{}", fmt::join(member.GetSelectedParts(), ",")));
    auto* fetcher = Locator<GenesFetcher>::Instance();
    // Only players' creatures are requested, and only if a fetcher is registered.
    if (fetcher && !isComputers) fetcher->RequestGenes(id);
}
