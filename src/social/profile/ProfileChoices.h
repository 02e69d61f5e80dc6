#pragma once

#include "engine/core/Component.h"
#include "ui/framework/ServerChange.h"

class ProfileCard;
struct ProfileChange;

/// Lets the player change the own card, on which it lies: name, banner, creature and badge. A choice is seen
/// at once, and goes again when the server doesn't agree.
class ProfileChoices : public Component {
public:
    /// To be called when the card shows another player. Creatures can be chosen only at home.
    void Setup(bool isAtHome);

    // For the layout
    void OnClickChangeName();
    void OnClickChangeBanner();
    void OnClickChangeVexo();
    void OnClickChangeAchievement();

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;
    void Fill();
    ProfileCard& GetCard() const;
    bool IsOwnProfile() const;
    void Send(const ProfileChange& wish);

    Ref<SceneObject> pencils;
    Ref<SceneObject> buttonChangeVexo;
    Ref<SceneObject> buttonChangeAchievement;
    ServerChange change;
};
