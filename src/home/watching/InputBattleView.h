#pragma once

#include "ui/framework/BaseUIView.h"

class InputField;

/// The "Battle number" dialog: replays the battle whose number or link the player enters.
class InputBattleView : public BaseUIView {
public:
    // Called by the layout's button.
    void OnFetchBattle();

protected:
    void OnBeforeShow(const Any& data) override;

private:
    friend Reflection;

    Ref<InputField> searchKeyInput;
};
