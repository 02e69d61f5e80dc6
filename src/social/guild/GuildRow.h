#pragma once

#include "ui/widgets/lists/DynamicScrollerCellView.h"

struct GuildData;

/// Makes a guild's card a row of an EntryList:
///
///     <image id="entryTemplate" type="GuildRow, BaseGuildView, Button, PressEffect" on-click="OnViewGuild">
///     … </image>
class GuildRow : public DynamicScrollerCellView {
public:
    void Show(const GuildData& guild);
};
