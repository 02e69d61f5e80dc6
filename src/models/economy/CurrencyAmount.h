#pragma once

#include <string>

/// A balance, price or reward in one currency.
struct CurrencyAmount {
    std::string id;
    double amount = 0;
};
