#pragma once

#include "ui/framework/ViewOf.h"

#include <string>

class Label;

struct CommonInfoPopupData {
    std::string title;
    std::string msg;
};

/// Shows a title and a text until the player closes it.
class CommonInfoPopup : public ViewOf<CommonInfoPopupData> {
protected:
    void OnBeforeShow(const CommonInfoPopupData& info) override;

private:
    friend Reflection;

    Ref<Label> titleText;
    Ref<Label> messageText;
};
