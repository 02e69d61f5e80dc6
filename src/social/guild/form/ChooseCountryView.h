/*
 * Declares the country picker and the data it's opened with.
 */
#pragma once

#include "localization/CountryDictionary.h"
#include "ui/framework/ViewOf.h"

class EntryList;

// The callback gets the chosen country just before the view closes. Closing without a choice
// doesn't call it.
struct ChooseCountryViewData {
    Callback<const Country&> callback = {};
};

/// Lists all countries, for the player to choose one.
class ChooseCountryView : public ViewOf<ChooseCountryViewData> {
public:
    using ViewData = ChooseCountryViewData;

protected:
    void OnBeforeShow(const ViewData& data) override;

private:
    friend Reflection;

    void OnClick(const Country& country);

    Ref<EntryList> list;
    ViewData viewData;
};
