#pragma once

#include "social/guild/vexos/GuildVexoFilterParams.h"
#include "ui/framework/ViewOf.h"

#include <vector>

class ClassCheckbox;
class Label;
class Toggle;

/// Lets the player say which of the guild's Vexos he wants to see: what they do, their classes and
/// collections.
class GuildVexoFilterDialog : public ViewOf<GuildVexoFilterData> {
public:
    // For the layout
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
    // Beside each title, while there is something to clear
    Ref<SceneObject> clearStatuses;
    Ref<SceneObject> clearClasses;
    Ref<SceneObject> clearCollections;
    // Objects are called like the statuses and collections that they stand for.
    std::vector<Ref<Toggle>> statusToggles;
    std::vector<Ref<ClassCheckbox>> classToggles; ///< one for each class
    std::vector<Ref<Toggle>> collectionToggles;

    GuildVexoFilterData viewData;
};
