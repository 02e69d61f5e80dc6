#pragma once

#include "ui/widgets/lists/DynamicScrollerCellView.h"

struct GuildData;

/// Lets an EntryList use a BaseGuildView as its row:
///
///     <image id="entryTemplate" type="GuildRow, BaseGuildView, Button, PressEffect" on-click="OnViewGuild">
///     … </image>
class GuildRow : public DynamicScrollerCellView {
public:
    void Show(const GuildData& guild);
};
