/*
 * Shows the avatar with a given name and remembers the name, which a tap passes on.
 */
#include "social/guild/form/GuildAvatarChoice.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "ui/people/BaseGuildView.h"

REFLECT(GuildAvatarChoice, DynamicScrollerCellView) {
    FIELDS(image);
    METHODS(OnClick);
}

void GuildAvatarChoice::Show(const std::string& avatarName) {
    name = avatarName;
    BaseGuildView::LoadAvatar(image.Get(), name);
}
