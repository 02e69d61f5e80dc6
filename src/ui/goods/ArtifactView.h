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

/// One of the player's artifacts, as an entry of a list or with all details and buttons. Layouts may leave
/// out any part.
class ArtifactView : public Component {
public:
    void Setup(const ArtifactItem& item);
    const ArtifactItem& GetData() const { return data; }

    bool IsSelected() const;
    void SetSelected(bool value);

    Event<ArtifactView*> onClick;
    /// Called if the player picks the artifact. If it isn't set, there's no button for that.
    Callback<const ArtifactItem*> onSelect;

    // Called by layouts
    void OnClick() { onClick(this); }
    void OnClickSelect() { onSelect(&data); }
    void OnClickUpgrade();
    /// Shows the price and asks the player to confirm.
    void OnClickRecharge();

private:
    friend Reflection;

    void ShowProgress();
    void ShowButtons();
    void AskToRecharge(const ArtifactItem& item);
    /// Loads the current price. The server charges that, so it must still be what the player has agreed to.
    void ReadPrice(const ArtifactItem& agreed);
    /// Recharges the artifact, or asks again if the price has changed.
    void OnPriceRead(const ArtifactItem& agreed);
    void Recharge(const std::string& id);

    std::string prefix; ///< shown before the amount
    Ref<Image> icon;
    Ref<Label> amountText;
    Ref<Label> levelText;
    Ref<Label> fullLevelText;
    Ref<Label> nameText;
    Ref<Label> effectText;
    Ref<Label> descriptionText;
    /// How often the artifact can still be used today.
    Ref<Label> usesText;
    Ref<SceneObject> selectedObject;

    /// Only active if there is a next level
    std::vector<Ref<SceneObject>> upgradables;
    Ref<SceneObject> maxLevelObject;
    Ref<Label> upgradeText;
    /// How many artifacts the player has collected since the last upgrade, and how many the next one needs.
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
