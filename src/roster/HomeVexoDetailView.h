#pragma once

#include "models/creatures/TeamData.h"
#include "ui/framework/ViewOf.h"

#include <optional>
#include <string>
#include <vector>

class CommonPartEntry;
class GuildVexoBadge;
class HomeVexoGxpBar;
class Label;
class NormalCard;
class Vexo2dSkeletonGraphic;

/// All about one Vexo: its figure, numbers and parts, and the cards that it brings into battle. Where a part
/// has grown, the player chooses between its two cards; who embeds the panel reads the choice.
class HomeVexoDetailView : public ViewOf<VexoData> {
public:
    /// Forgets the cards that were chosen. Without a Vexo the panel is empty.
    void Show(const std::optional<VexoData>& vexo);
    const std::optional<VexoData>& GetVexo() const { return vexo; }

    /// The abilities taken into battle, one for each part with a card.
    std::vector<std::string> GetSelectedCards() const;
    /// Lets the player choose from now on, beginning with these; with none, with each part's first card.
    void SetSelectedParts(const std::vector<std::string>& abilityIds);
    PartOptions GetPartOptions() const;

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const VexoData& data) override;

private:
    friend Reflection;

    void OnFillData();
    void FillParts();
    void FillSlot(std::size_t slot, const PartData& part);
    void OnGenesChanged();
    void ChooseCard(std::size_t slot, int level);

    Ref<SceneObject> content; ///< Hidden while there is no Vexo.
    Ref<Vexo2dSkeletonGraphic> avatar;
    Ref<HomeVexoGxpBar> gxpBar;
    Ref<GuildVexoBadge> guildVexo;
    Ref<Label> idText;
    Ref<Label> hpText;
    Ref<Label> speedText;
    Ref<Label> skillText;
    Ref<Label> moraleText;
    std::vector<Ref<CommonPartEntry>> partEntries;
    // The cards of the parts that have some: the first one, and that of a grown part beside it.
    std::vector<Ref<NormalCard>> normalCards;
    std::vector<Ref<NormalCard>> lv2Cards;

    std::optional<VexoData> vexo;
    /// As the store had them when it was shown.
    std::string knownGenes;
    /// Who only looks at a Vexo has nothing to choose.
    bool isChoosing = false;
};
