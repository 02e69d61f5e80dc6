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

/// All details of a Vexo: its figure, stats and parts, and its cards in battle. An evolved part has two
/// cards. If SetSelectedParts has been called, the player can choose between them.
class HomeVexoDetailView : public ViewOf<VexoData> {
public:
    /// Shows a Vexo without any selected cards, or an empty panel.
    void Show(const std::optional<VexoData>& vexo);
    const std::optional<VexoData>& GetVexo() const { return vexo; }

    /// Returns the chosen ability of each part that has a card.
    std::vector<std::string> GetSelectedCards() const;
    /// Lets the player choose cards, and selects the ones with these abilities. If `abilityIds` is empty,
    /// selects the basic card of each part.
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

    Ref<SceneObject> content; ///< hidden if there's no Vexo
    Ref<Vexo2dSkeletonGraphic> avatar;
    Ref<HomeVexoGxpBar> gxpBar;
    Ref<GuildVexoBadge> guildVexo;
    Ref<Label> idText;
    Ref<Label> hpText;
    Ref<Label> speedText;
    Ref<Label> skillText;
    Ref<Label> moraleText;
    std::vector<Ref<CommonPartEntry>> partEntries;
    // For each part that has a card: its basic card, and the card of the evolved part
    std::vector<Ref<NormalCard>> normalCards;
    std::vector<Ref<NormalCard>> lv2Cards;

    std::optional<VexoData> vexo;
    /// The Vexo's genes in the store when it was shown.
    std::string knownGenes;
    /// Whether the player can choose cards, instead of only viewing them.
    bool isChoosing = false;
};
