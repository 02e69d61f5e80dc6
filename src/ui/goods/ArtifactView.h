#pragma once

#include "engine/core/Component.h"
#include "models/economy/ArtifactsData.h"
#include "ui/framework/ServerChange.h"

#include <string>
#include <vector>

class Button;
class CurrencyView;
class Image;
class Label;
class Slider;

/// One of the player's artifacts, as an entry of a list or with all that can be done with it. A layout leaves
/// out what it doesn't show.
class ArtifactView : public Component {
public:
    void Setup(const ArtifactItem& item);
    const ArtifactItem& GetData() const { return data; }

    bool IsSelected() const;
    void SetSelected(bool value);

    Event<ArtifactView*> onClick;
    /// Where the player chooses one; without it there is no such button.
    Callback<const ArtifactItem*> onSelect;

    // For layouts
    void OnClick() { onClick(this); }
    void OnClickSelect() { onSelect(&data); }
    void OnClickUpgrade();
    /// Asks first, with the price.
    void OnClickRecharge();

private:
    friend Reflection;

    void ShowProgress();
    void ShowButtons();
    void AskToRecharge(const ArtifactItem& item);
    void ReadPrice(const ArtifactItem& agreed);
    /// The server takes its own price, so it must still be the one that the player has agreed to.
    void OnPriceRead(const ArtifactItem& agreed);
    void Recharge(const std::string& id);

    std::string prefix; ///< before the amount
    Ref<Image> icon;
    Ref<Label> amountText;
    Ref<Label> levelText;
    Ref<Label> fullLevelText;
    Ref<Label> nameText;
    Ref<Label> effectText;
    Ref<Label> descriptionText;
    /// How often it can still be used today.
    Ref<Label> usesText;
    Ref<SceneObject> selectedObject;

    /// Only while there is a next level
    std::vector<Ref<SceneObject>> upgradables;
    Ref<SceneObject> maxLevelObject;
    Ref<Label> upgradeText;
    /// How many more there are than the level took, of those that the next one takes.
    Ref<Label> requirementText;
    Ref<Slider> sliderUpgrade;
    Ref<CurrencyView> upgradeFee;
    Ref<CurrencyView> rechargeFee;

    Ref<Button> buttonUpgrade;
    Ref<Button> buttonRecharge;
    Ref<Button> buttonSelect;

    ArtifactItem data;
    ServerChange change;
};
