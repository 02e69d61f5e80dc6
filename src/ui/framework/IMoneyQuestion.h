#pragma once

/// Something with which the player decides about money: a price, an amount, an answer. Servers may change
/// screens (see DynamicUIManager), but none that has one.
struct IMoneyQuestion {
    virtual ~IMoneyQuestion() = default;
};
