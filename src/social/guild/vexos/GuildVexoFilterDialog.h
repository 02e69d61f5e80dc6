#pragma once

#include "social/guild/vexos/GuildVexoFilterParams.h"
#include "ui/framework/ViewOf.h"

#include <vector>

class ClassCheckbox;
class Label;
class Toggle;

/// Lets the player filter a list of the guild's Vexos by status, class and collection.
class GuildVexoFilterDialog : public ViewOf<GuildVexoFilterData> {
public:
    // Called by the layout
    void OnApply();
    void OnResetStatus();
    void OnResetClass();
    void OnResetCollection();
    void OnResetAll();
    void UpdateTitles();

protected:
    void OnCreated() override;
    void OnBeforeShow(const GuildVexoFilterData& data) override;

private:
    friend Reflection;

    Ref<SceneObject> panelStatus;
    Ref<Label> tmpStatuses;
    Ref<Label> tmpClasses;
    Ref<Label> tmpCollections;
    // Buttons beside the titles, shown while there is something to clear
    Ref<SceneObject> clearStatuses;
    Ref<SceneObject> clearClasses;
    Ref<SceneObject> clearCollections;
    // Named after the statuses and collections that they stand for
    std::vector<Ref<Toggle>> statusToggles;
    std::vector<Ref<ClassCheckbox>> classToggles; ///< one for each class
    std::vector<Ref<Toggle>> collectionToggles;

    GuildVexoFilterData viewData;
};
