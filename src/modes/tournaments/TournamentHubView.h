#pragma once

#include "engine/data/Date.h"
#include "ui/framework/BaseUIView.h"

class Dropdown;
class InputField;
class TournamentGroupView;

/// Player-made tournaments, the player's own first, with search and a filter.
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
    // Shown while the list is filtered or searched
    Ref<SceneObject> iconFilter;
    Ref<SceneObject> iconSearch;

    Date lastReadAt;
};
