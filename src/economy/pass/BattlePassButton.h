#pragma once

#include "engine/core/Component.h"

class AlertNumberController;
class Image;
class Label;
class Slider;
class UserBattlePassesData;

/// The home screen's button for the battle pass. It shows the player's best rank of the season and the
/// progress to the next step.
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

    Ref<SceneObject> root; ///< inactive if there's no battle pass
    Ref<Image> tierIcon;
    Ref<Label> tierName;
    Ref<AlertNumberController> badge;
    Ref<Slider> sliderProgress;
};
