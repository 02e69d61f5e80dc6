#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;
class SceneObject;
class UserTierView;
class Vexo2dSkeletonGraphic;

/// The player's own name, tier and favourite Vexo, which lead to the own profile.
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
    /// Who has no favourite is shown with the first of the team.
    Ref<Vexo2dSkeletonGraphic> portrait;
    Ref<SceneObject> noPortrait;
};
