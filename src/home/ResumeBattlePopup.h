#pragma once

#include "ui/framework/SystemConfirmPopup.h"

#include <optional>

/// Asks the player whether to resume a battle. `Result` has the answer once the popup has closed.
class ResumeBattlePopup : public SystemConfirmPopup {
public:
    /// Empty until the player has answered.
    std::optional<bool> Result;

    void OnOKButtonClicked() override;
    void OnCancelButtonClicked() override;

protected:
    void OnBeforeShow(const Any&) override { Result.reset(); }
};
