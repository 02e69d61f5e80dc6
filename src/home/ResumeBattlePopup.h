#pragma once

#include "ui/framework/SystemConfirmPopup.h"

#include <optional>

/// Asks whether to go on with a battle. Who has opened it reads the answer once it is gone.
class ResumeBattlePopup : public SystemConfirmPopup {
public:
    /// None until the player has answered.
    std::optional<bool> Result;

    void OnOKButtonClicked() override;
    void OnCancelButtonClicked() override;

protected:
    void OnBeforeShow(const Any&) override { Result.reset(); }
};
