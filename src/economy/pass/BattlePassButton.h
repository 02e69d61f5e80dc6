#pragma once

#include "engine/core/Component.h"

class AlertNumberController;
class Image;
class Label;
class Slider;
class UserBattlePassesData;

/// The home's way to the battle pass: the player's best rank of the season, and how far the next step is.
class BattlePassButton : public Component {
public:
    void OnClick();

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    friend Reflection;

    void FillData();
    void ShowTier(const UserBattlePassesData& passes);
    void ShowProgress(const UserBattlePassesData& passes);

    Ref<SceneObject> root; ///< Switched off while there is no pass.
    Ref<Image> tierIcon;
    Ref<Label> tierName;
    Ref<AlertNumberController> badge;
    Ref<Slider> sliderProgress;
};
