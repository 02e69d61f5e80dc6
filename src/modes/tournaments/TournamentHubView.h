#pragma once

#include "engine/data/Date.h"
#include "ui/framework/BaseUIView.h"

class Dropdown;
class InputField;
class TournamentGroupView;

/// The tournaments that players make: the own ones first, found by words and a filter.
class TournamentHubView : public BaseUIView {
public:
    // For the layout
    void OnSearchFilterChanged();
    void OnClickCreate();
    void OnRefresh() override;

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const Any& data) override;

private:
    friend Reflection;

    void Fill();

    Ref<TournamentGroupView> group;
    Ref<InputField> inputSearch;
    Ref<Dropdown> dropdownFilter;
    // Tell that some are left out
    Ref<SceneObject> iconFilter;
    Ref<SceneObject> iconSearch;

    /// When the list was read last.
    Date lastReadAt;
};
