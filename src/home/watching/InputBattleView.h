#pragma once

#include "ui/framework/BaseUIView.h"

class InputField;

/// "Battle number": plays a battle again whose number or link somebody has told the player.
class InputBattleView : public BaseUIView {
public:
    // For the layout's button.
    void OnFetchBattle();

protected:
    void OnBeforeShow(const Any& data) override;

private:
    friend Reflection;

    Ref<InputField> searchKeyInput;
};
