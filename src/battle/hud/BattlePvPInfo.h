#pragma once

#include "engine/core/Component.h"

#include <string>

class CardHandInfoListener;
class IngameArtifactIcon;
class Label;
class UserTierView;
struct ProfileNameChanged;

/// One of the two players: his name, guild and tier, what his team has left, and its artifact.
class BattlePvPInfo : public Component {
public:
    /// Who is no player, such as a tower, is called by his team's name.
    void SetAddress(int team, bool hidesHand, const std::string& address, const std::string& teamName = "");
    void SetArtifact(const std::string& sprite, bool isAvailable);

    // For the layout
    void OnTap();

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void OnNameChanged(const ProfileNameChanged& change);

    Ref<UserTierView> tierView;
    Ref<Label> nameText;
    Ref<Label> statusText;
    Ref<CardHandInfoListener> handInfo;
    Ref<IngameArtifactIcon> artifactIcon;
    std::string address;
};
