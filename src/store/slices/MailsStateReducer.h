/*
 * Declares the mail slice, which is reset for another player and restored after a restart.
 */
#pragma once

#include "models/economy/MailsData.h"
#include "store/slices/SliceReducer.h"

/// The player's mail.
class MailsStateReducer final : public SliceReducer<MailsStateReducer, MailsData> {
public:
    static constexpr const char* key = "-mailsState.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
