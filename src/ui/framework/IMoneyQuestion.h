#pragma once

/// Something with which the player decides about money: a price, an amount, an answer. Servers may change
/// screens (see DynamicUIManager), but none that has one, and nobody answers it by tapping on and on.
struct IMoneyQuestion {
    virtual ~IMoneyQuestion() = default;
};
