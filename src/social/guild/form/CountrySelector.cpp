/*
 * Shows a form's country and opens the picker on a tap. The choice comes back to SetValue, which
 * updates the field and then tells the listeners.
 */
#include "social/guild/form/CountrySelector.h"

#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "social/guild/form/ChooseCountryView.h"
#include "ui/framework/UIManager.h"

REFLECT(CountrySelector, Component) {
    FIELDS(flag, countryName);
    METHODS(OnClick);
}

void CountrySelector::Setup(const std::string& iso) {
    country = CountryDictionary::FindByISO(iso);
    flag->SetText(country ? country->Emoji : "");
    static constexpr LocText::Text none{"locid.guild.form.country", "Choose a country"};
    countryName->SetText(country ? country->GetName() : none());
}

void CountrySelector::SetValue(const Country& chosen) {
    // Finds the country again by its code, so that `country` points into the dictionary and not to
    // the caller's object.
    Setup(chosen.ISO);
    onChanged(chosen);
}

void CountrySelector::OnClick() {
    const ChooseCountryView::ViewData data{.callback = {this, &CountrySelector::SetValue}};
    UIManager::Instance()->Show(ViewNames::ChooseCountry, {.initData = data});
}
