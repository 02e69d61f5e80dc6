#pragma once

#include "ui/framework/BaseUIView.h"

/// The guild chat in its own window.
class GuildChatPopup : public BaseUIView {
protected:
    void OnRefresh() override;
};
