/*
 * Fills a country's row and keeps the country for the tap.
 */
#include "social/guild/form/CountryView.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"

REFLECT(CountryView, DynamicScrollerCellView) {
    FIELDS(flag, countryName);
    METHODS(OnClick);
}

void CountryView::Setup(const Country& country) {
    // OnClick sends this later.
    data = country;
    flag->SetText(country.Emoji);
    countryName->SetText(country.GetName());
}
