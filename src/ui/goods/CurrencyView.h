#pragma once

#include "engine/core/Component.h"
#include "models/economy/CurrencyAmount.h"

#include <string>

class Image;
class Label;

/// An amount of a currency, such as a price or a balance. It is set in stored units, and shown in the units
/// that players know.
class CurrencyView : public Component {
public:
    void Setup(const CurrencyAmount& stored);
    void Setup(const std::string& id, double amount) { Setup({id, amount}); }

    // In stored units
    const std::string& Id() const { return stored.id; }
    double Amount() const { return stored.amount; }
    // In display units
    const std::string& IdView() const { return shown.id; }
    double AmountView() const { return shown.amount; }
    /// "1.50 vkx"
    std::string ToString() const { return ToString(shown); }
    static std::string ToString(const CurrencyAmount& shown);
    /// The currency's name, such as "gold", in the player's language. The names of tokens aren't translated.
    static std::string NameOf(const std::string& shownId);

    std::string prefix; ///< shown before the amount
    Ref<Image> icon;
    Ref<Label> amount;
    Ref<Label> title; ///< the currency's name

private:
    CurrencyAmount stored;
    CurrencyAmount shown;
};
