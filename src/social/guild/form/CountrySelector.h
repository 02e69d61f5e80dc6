#pragma once

#include "engine/core/Component.h"
#include "localization/CountryDictionary.h"

#include <string>

class Label;

/// A form field for a country. A tap opens ChooseCountryView.
class CountrySelector : public Component {
public:
    /// Shows the country with this ISO code. An unknown code leaves the field empty.
    void Setup(const std::string& iso);

    /// Null if the field is empty.
    const Country* GetValue() const { return country; }
    void SetValue(const Country& chosen);
    Event<const Country&> onChanged;

    /// Called by the layout
    void OnClick();

private:
    friend Reflection;

    Ref<Label> flag;
    Ref<Label> countryName;
    /// Points into CountryDictionary.
    const Country* country = nullptr;
};
