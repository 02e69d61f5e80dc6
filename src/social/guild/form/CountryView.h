/*
 * Declares a row that reports its own country when tapped.
 */
#pragma once

#include "localization/CountryDictionary.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"

class Label;

/// A row of ChooseCountryView.
class CountryView : public DynamicScrollerCellView {
public:
    void Setup(const Country& country);

    Event<const Country&> onClick;

private:
    friend Reflection;

    void OnClick() { onClick(data); }

    Ref<Label> flag;
    Ref<Label> countryName;
    // A copy, so the row doesn't depend on the caller's object.
    Country data;
};
