#pragma once

#include "ui/framework/BaseUIView.h"

/// The guild's chat in a window of its own.
class GuildChatPopup : public BaseUIView {
protected:
    void OnRefresh() override;
};
