#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;
class SceneObject;
class UserTierView;
class Vexo2dSkeletonGraphic;

/// Shows the player's name, tier and favourite Vexo, and opens the player's profile.
class MyProfileButton : public Component {
public:
    void OnClick();

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;
    void FillData();
    void OnNameLoaded(const std::string& name);
    void UpdatePortrait();

    Ref<Label> textName;
    Ref<UserTierView> tierView;
    /// Without a favourite, shows the first Vexo of the team.
    Ref<Vexo2dSkeletonGraphic> portrait;
    Ref<SceneObject> noPortrait;
};
