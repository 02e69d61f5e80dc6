/*
 * Offers the packaged avatars, one tile for each name. A tap goes from the tile's onClick to
 * OnClickItem, which closes the view before it hands the name to the caller.
 */
#include "social/guild/form/GuildChooseAvatarView.h"

#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "social/guild/form/GuildAvatarChoice.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/loading/EntryList.h"

REFLECT(GuildChooseAvatarView, BaseUIView) {
    FIELDS(list);
}

void GuildChooseAvatarView::OnBeforeShow(const ViewData& data) {
    viewData = data;
    // A separate list, so erasing a name below doesn't change the sprite sheet.
    std::vector<std::string> names = UIHelper::Assets().guildAvatars->GetNames();
    std::erase(names, "custom"); // the placeholder for a guild's own picture
    const auto show = [this](GuildAvatarChoice& choice, const std::string& name) {
        choice.Show(name);
        choice.onClick.Set(this, &GuildChooseAvatarView::OnClickItem);
    };
    list->Show<GuildAvatarChoice>(names, show);
}

void GuildChooseAvatarView::OnClickItem(const std::string& name) {
    Hide();
    viewData.callback(name);
}
