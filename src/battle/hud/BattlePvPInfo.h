#pragma once

#include "engine/core/Component.h"

#include <string>

class CardHandInfoListener;
class IngameArtifactIcon;
class Label;
class UserTierView;
struct ProfileNameChanged;

/// The panel of one player: name, guild, tier and artifact, and the numbers of the team's cards and energy.
class BattlePvPInfo : public Component {
public:
    /// Sets whom to show. `address` is a player's id. If the opponent isn't a player but, for instance, a
    /// tower, `teamName` is shown.
    void SetAddress(int team, bool hidesHand, const std::string& address, const std::string& teamName = "");
    void SetArtifact(const std::string& sprite, bool isAvailable);

    // Called by the layout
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
