#pragma once

#include "engine/core/Component.h"
#include "localization/CountryDictionary.h"

#include <string>

class Label;

/// A field that holds a country and lets the player choose another one.
class CountrySelector : public Component {
public:
    /// By its code. One that isn't known counts as none.
    void Setup(const std::string& iso);

    /// None when there is none.
    const Country* GetValue() const { return country; }
    void SetValue(const Country& chosen);
    Event<const Country&> onChanged;

    /// For the layout's button.
    void OnClick();

private:
    friend Reflection;

    Ref<Label> flag;
    Ref<Label> countryName;
    /// One of the dictionary's.
    const Country* country = nullptr;
};
