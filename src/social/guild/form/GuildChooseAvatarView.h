#pragma once

#include "ui/framework/ViewOf.h"

#include <string>

class EntryList;

struct GuildChooseAvatarViewData {
    /// Gets the name of the chosen picture, for BaseGuildView::LoadAvatar.
    Callback<const std::string&> callback = {};
};

/// Lets the player choose one of the packaged avatars for a guild.
class GuildChooseAvatarView : public ViewOf<GuildChooseAvatarViewData> {
public:
    using ViewData = GuildChooseAvatarViewData;

protected:
    void OnBeforeShow(const ViewData& data) override;

private:
    friend Reflection;

    void OnClickItem(const std::string& name);

    Ref<EntryList> list;
    ViewData viewData;
};
