#pragma once

#include "engine/core/Component.h"
#include "ui/framework/ServerChange.h"

class ProfileCard;
struct ProfileChange;

/// Lets the player change the ProfileCard on the same object: name, banner, creature and badge. A choice is
/// shown at once, and undone if the server refuses it.
class ProfileChoices : public Component {
public:
    /// Call this each time after the card has been set to a player. The creature can only be changed if
    /// `isAtHome` is true.
    void Setup(bool isAtHome);

    // Called by the layout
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
