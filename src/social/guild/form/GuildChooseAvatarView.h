#pragma once

#include "ui/framework/ViewOf.h"

#include <string>

class EntryList;

struct GuildChooseAvatarViewData {
    /// Told the chosen one, under the name by which BaseGuildView::LoadAvatar finds it.
    Callback<const std::string&> callback = {};
};

/// The pictures of which a guild chooses its avatar.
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
