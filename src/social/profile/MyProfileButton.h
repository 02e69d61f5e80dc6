#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;
class UserTierView;

/// The player's own name and tier, which lead to the own profile.
class MyProfileButton : public Component {
public:
    void OnClick();

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;
    void FillData();
    void OnNameLoaded(const std::string& name);

    Ref<Label> textName;
    Ref<UserTierView> tierView;
};
