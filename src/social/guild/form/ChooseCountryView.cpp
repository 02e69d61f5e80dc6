/*
 * Lists the sorted countries and passes the tapped one from its row through OnClick to the caller.
 */
#include "social/guild/form/ChooseCountryView.h"

#include "engine/core/Reflect.h"
#include "social/guild/form/CountryView.h"
#include "ui/loading/EntryList.h"

REFLECT(ChooseCountryView, BaseUIView) {
    FIELDS(list);
}

void ChooseCountryView::OnBeforeShow(const ViewData& data) {
    // Kept for OnClick, which needs the callback long after this method has returned.
    viewData = data;
    const auto show = [this](CountryView& row, const Country& country) {
        row.Setup(country);
        row.onClick.Set(this, &ChooseCountryView::OnClick);
    };
    list->Show<CountryView>(CountryDictionary::SortedCountries(), show);
}

void ChooseCountryView::OnClick(const Country& country) {
    viewData.callback(country);
    Hide();
}
