#pragma once

#include "engine/core/Component.h"
#include "models/economy/CurrencyAmount.h"

#include <string>

class Image;
class Label;

/// An amount of a currency: a price or a balance. It is given as the server counts it and shown as players
/// do.
class CurrencyView : public Component {
public:
    void Setup(const CurrencyAmount& stored);
    void Setup(const std::string& id, double amount) { Setup({id, amount}); }

    // As it was given
    const std::string& Id() const { return stored.id; }
    double Amount() const { return stored.amount; }
    // As it is shown
    const std::string& IdView() const { return shown.id; }
    double AmountView() const { return shown.amount; }
    /// "1.50 vkx"
    std::string ToString() const { return ToString(shown); }
    static std::string ToString(const CurrencyAmount& shown);
    /// "gold" in the player's language. Tokens are called the same everywhere.
    static std::string NameOf(const std::string& shownId);

    std::string prefix; ///< before the amount
    Ref<Image> icon;
    Ref<Label> amount;
    Ref<Label> title; ///< the currency's name

private:
    CurrencyAmount stored;
    CurrencyAmount shown;
};
