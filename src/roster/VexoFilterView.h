#pragma once

#include "ui/framework/ViewOf.h"

#include <string>
#include <vector>

class ClassCheckbox;
class FilterPartGroup;
class InputField;
class StepSlider;
class Toggle;
class VexoSelectingPartEntry;
struct VexoFilterQuery;

/// The arguments of ViewNames::VexoFilter.
struct VexoFilterArgs {
    /// Called after the view has closed, with true if the player has applied the new filter.
    Callback<bool> onFinish = {};
};

/// Lets the player filter Vexos by class, collection, purity and parts, with at most one part of each type.
class VexoFilterView : public ViewOf<VexoFilterArgs> {
public:
    // Called by the layout
    void OnApplyButtonClicked();
    void OnClearButtonClicked();
    void OnSearchPartTextChanged();

protected:
    void OnCreated() override;
    void OnBeforeShow(const VexoFilterArgs& newArgs) override;
    void OnBeforeHide() override;
    void OnHided() override;

private:
    friend Reflection;

    void ResetControls();
    void ShowQuery(const VexoFilterQuery& query);
    VexoFilterQuery ReadControls() const;
    void BuildPartGroups();
    void RefreshSelectedGroup();
    void OnPartTagChanged(const std::string& partId, bool isOn);
    void OnMinPurenessChanged(int value);
    void OnMaxPurenessChanged(int value);

    std::vector<Ref<ClassCheckbox>> classCheckboxs;
    Ref<Toggle> originCheckbox;
    Ref<Toggle> meoCheckbox;
    Ref<Toggle> mysticCheckbox;
    Ref<StepSlider> mysticSlider;
    Ref<StepSlider> purenessMinSlider;
    Ref<StepSlider> purenessMaxSlider;
    Ref<InputField> searchPartInput;
    std::vector<Ref<FilterPartGroup>> partGroup; ///< one per class
    Ref<FilterPartGroup> selectingPartGroup;
    Ref<VexoSelectingPartEntry> lastChosen;

    VexoFilterArgs args;
    /// The IDs of the chosen parts, in the order in which they were chosen.
    std::vector<std::string> partTags;
    bool isAccepted = false;
};
