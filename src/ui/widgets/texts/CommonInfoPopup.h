#pragma once

#include "ui/framework/BaseUIView.h"

#include <string>

class Label;

struct CommonInfoPopupData {
    std::string title;
    std::string msg;
};

/// Something to read, until the player closes it.
class CommonInfoPopup : public BaseUIView {
protected:
    void OnBeforeShow(const Any& data) override;

private:
    friend Reflection;

    Ref<Label> titleText;
    Ref<Label> messageText;
};
