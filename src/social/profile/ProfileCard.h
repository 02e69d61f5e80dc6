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

/// A player as others see him: the favourite creature before the banner, the name, and as much of tier, guild
/// and badge as the layout has room for. Profiles have one, the versus screen two.
class ProfileCard : public Component {
public:
    /// Shows what is known of the player, and the rest once it has come. `champion` is the creature that
    /// stands in for a favourite.
    void Setup(const std::string& user, const std::string& champion = {});
    const std::string& GetUser() const { return userId; }
    const std::string& GetBanner() const;

    /// What the player has just chosen, before the server has agreed.
    void Preview(const ProfileChoice& choice);
    /// What the server knows.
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
    /// In the place of a creature that was never chosen.
    Ref<SceneObject> noVexo;
    /// The name of a player whose profile isn't known, or never will be: a text's key.
    std::string nameless;
    /// The way the creature looks; they are drawn looking to the left.
    bool looksRight = false;

    std::string userId;
    std::string championId;
};
