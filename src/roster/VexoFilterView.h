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

/// What the filter is opened with.
struct VexoFilterArgs {
    /// Once it is closed: whether the player has applied it. VexoFilterQuery::Instance is then the new one.
    Callback<bool> onFinish = {};
};

/// Lets the player say which Vexos he wants to see: their classes, collections and purity, and one part of
/// each type.
class VexoFilterView : public ViewOf<VexoFilterArgs> {
public:
    // For the layout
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
    std::vector<Ref<FilterPartGroup>> partGroup; ///< One for each class.
    Ref<FilterPartGroup> selectingPartGroup;
    Ref<VexoSelectingPartEntry> lastChosen;

    VexoFilterArgs args;
    /// The chosen parts, the latest last.
    std::vector<std::string> partTags;
    bool isAccepted = false;
};
