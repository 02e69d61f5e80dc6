#pragma once

#include "engine/core/Component.h"

#include <string>

class AchievementView;
class BannerView;
class BaseGuildView;
class Label;
class UserTierView;
class Vexo2dSkeletonGraphic;
struct GameProfile;
struct ProfileChoice;

/// A player's card: the favourite creature in front of the banner, the name, and tier, guild and badge if the
/// layout has them. Used by profiles, leaderboards and the screen before a PvP battle.
class ProfileCard : public Component {
public:
    /// Shows the player `user`; parts that aren't known yet follow once they have loaded. `champion` is the
    /// creature to show if the player has no favourite.
    void Setup(const std::string& user, const std::string& champion = {});
    const std::string& GetUser() const { return userId; }
    const std::string& GetBanner() const;

    /// Shows a choice that the server hasn't confirmed yet.
    void Preview(const ProfileChoice& choice);
    /// Shows the profile in the store again.
    void Fill();

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;
    void Show(const GameProfile& profile);
    void ShowVexo(const std::string& id);

    Ref<Label> textName;
    Ref<Vexo2dSkeletonGraphic> vexoAvatar;
    Ref<BannerView> mainBannerView;
    Ref<UserTierView> tierView;
    Ref<BaseGuildView> guildView;
    Ref<AchievementView> mainAchievementView;
    /// Shown if there's no creature.
    Ref<SceneObject> noVexo;
    /// Text key of the name that is shown if the profile isn't known.
    std::string nameless;
    /// Mirrors the creature, which is drawn facing left.
    bool looksRight = false;

    std::string userId;
    std::string championId;
};
