#pragma once

#include "ui/framework/BaseUIView.h"

#include <memory>
#include <string>

class Image;
class Label;
class Vexo2dSkeletonGraphic;

/// A player's card: name, favourite creature, banner and guild.
class ProfileDialog : public BaseUIView {
public:
    /// Shows what is known of the player, and the rest when it comes. `champion` is the creature that stands
    /// in for a favourite.
    void Setup(const std::string& user, const std::string& champion = {});

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;
    void FillProfile();

    Ref<Label> textName;
    Ref<Vexo2dSkeletonGraphic> vexoAvatar;
    Ref<Image> mainBanner;
    Ref<SceneObject> guildView;
    Ref<Label> guildName;
    Ref<Image> guildAvatar;
    /// The name of a player whose profile isn't known, or never will be.
    std::string nameless;
    /// The way the creature looks; they are drawn looking to the left.
    bool looksRight = false;

    std::string userId;
    std::string championId;
};
