#pragma once

#include "engine/core/Component.h"
#include "models/creatures/VexoData.h"

#include <memory>
#include <optional>
#include <string>

class Button;
class GuildVexoBadge;
class HomeVexoGxpBar;
class Label;
class LocalizedText;
class Vexo2dSkeletonGraphic;

/// A summary of one of the player's creatures, with its figure, stats and experience. Two arrows lead to its
/// neighbours in the list.
class HomeVexoInfoView : public Component {
public:
    void SetInfo(const VexoData& info);
    /// Shows the creature with this id, or nothing if its genes aren't known yet.
    void SetInfo(const std::string& id);
    void ResetInfo();

    /// Empty if no creature is shown.
    const std::optional<VexoData>& GetVexo() const { return vexo; }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFirstFrame() override;

private:
    friend Reflection;
    void OnGenesChanged();
    void OnFillData();
    void OnClickArrowLeft();
    void OnClickArrowRight();

    Ref<Button> btnArrowLeft;
    Ref<Button> btnArrowRight;
    Ref<LocalizedText> detailBtnText;
    Ref<Label> idText;
    Ref<Label> levelText;
    Ref<Label> hpText;
    Ref<Label> speedText;
    Ref<Label> skillText;
    Ref<Label> moraleText;
    Ref<Vexo2dSkeletonGraphic> figure;
    Ref<HomeVexoGxpBar> gxpBar;
    Ref<GuildVexoBadge> guildVexo;

    std::optional<VexoData> vexo;
};
