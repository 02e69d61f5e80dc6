/*
 * Declares a tile that shows an avatar by name and sends that name to its listener when tapped.
 */
#pragma once

#include "ui/widgets/lists/DynamicScrollerCellView.h"

#include <string>

class Image;

/// A picture in GuildChooseAvatarView.
class GuildAvatarChoice : public DynamicScrollerCellView {
public:
    void Show(const std::string& avatarName);

    Event<const std::string&> onClick;

private:
    friend Reflection;

    void OnClick() { onClick(name); }

    Ref<Image> image;
    std::string name;
};
