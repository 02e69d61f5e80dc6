#pragma once

/// An element with which the player decides about money: a price, an amount or a choice. Server patches can't
/// change screens that contain one (see DynamicUIManager), and rapid taps don't answer it.
struct IMoneyQuestion {
    virtual ~IMoneyQuestion() = default;
};
