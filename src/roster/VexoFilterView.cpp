/*
 * Lets the player edit the saved Vexo filter with checkboxes, sliders and part tags. On opening,
 * ResetControls clears the controls and ShowQuery fills them from the saved query; applying goes
 * the other way, through ReadControls and Save. `partTags` holds the IDs of the chosen parts, and
 * the part groups are built from it. Changes to it arrive as home events in OnPartTagChanged.
 * Nothing is saved before the player applies the filter, and onFinish reports whether that
 * happened.
 */
#include "roster/VexoFilterView.h"

#include "app/HomeEvents.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "localization/LocText.h"
#include "models/creatures/PartsData.h"
#include "roster/FilterPartGroup.h"
#include "roster/VexoFilterQuery.h"
#include "roster/VexoSelectingPartEntry.h"
#include "ui/creatures/ClassCheckbox.h"
#include "ui/widgets/choices/StepSlider.h"

#include <algorithm>

REFLECT(VexoFilterView, BaseUIView) {
    FIELDS(classCheckboxs, originCheckbox, meoCheckbox, mysticCheckbox, mysticSlider, purenessMinSlider,
           purenessMaxSlider, searchPartInput, partGroup, selectingPartGroup, lastChosen);
    METHODS(OnApplyButtonClicked, OnClearButtonClicked, OnSearchPartTextChanged);
}

void VexoFilterView::OnCreated() {
    HomeEvents::AddListener<std::string>(HomeEventId::OnFilterAddPartTag, this,
                                         [this](const std::string& id) { OnPartTagChanged(id, true); });
    HomeEvents::AddListener<std::string>(HomeEventId::OnFilterRemovePartTag, this,
                                         [this](const std::string& id) { OnPartTagChanged(id, false); });
    constexpr bool isChecked = false;
    // The index is the numeric value of the class, so the checkboxes must be in the order of the
    // enum. ShowQuery and ReadControls rely on this too.
    for (std::size_t i = 0; i < classCheckboxs.size(); ++i)
        classCheckboxs[i]->SetInfo(static_cast<CharacterClass>(i), isChecked);
    purenessMinSlider->onValueChanged.Add(this, &VexoFilterView::OnMinPurenessChanged);
    purenessMaxSlider->onValueChanged.Add(this, &VexoFilterView::OnMaxPurenessChanged);
    mysticCheckbox->onValueChanged.Add(this, [this](bool isOn) { mysticSlider->SetInteractable(isOn); });
    // Position 0 reads "any", as a count of 0 doesn't restrict the number of mystic parts.
    mysticSlider->overrideNames = {{0, "locid.any"}};
}

void VexoFilterView::OnBeforeShow(const VexoFilterArgs& newArgs) {
    args = newArgs;
    // Without this, closing the view after an earlier apply would be reported as accepted again.
    isAccepted = false;
    searchPartInput->SetTextSilently("");
    HomeEvents::Emit(HomeEventId::OnHomeFadeInGroup, UIFXGroup::MyVexosVexoFilter);
    // Needed before ShowQuery, which only switches checkboxes on and appends to `partTags`.
    ResetControls();
    ShowQuery(VexoFilterQuery::Instance());
}

void VexoFilterView::OnBeforeHide() {
    HomeEvents::Emit(HomeEventId::OnHomeFadeOutGroup, UIFXGroup::MyVexosVexoFilter);
}

void VexoFilterView::OnHided() {
    args.onFinish(isAccepted);
}

void VexoFilterView::ResetControls() {
    for (const Ref<ClassCheckbox>& checkbox : classCheckboxs) checkbox->SetOn(false);
    for (const Ref<Toggle>& toggle : {originCheckbox, meoCheckbox, mysticCheckbox}) toggle->SetValue(false);
    mysticSlider->SetInteractable(false);
    mysticSlider->SetValue(0);
    purenessMinSlider->SetValue(purenessMinSlider->GetMinValue());
    purenessMaxSlider->SetValue(purenessMaxSlider->GetMaxValue());
    partTags.clear();
}

void VexoFilterView::ShowQuery(const VexoFilterQuery& query) {
    for (const std::string& name : query.classes) {
        CharacterClass characterClass = CharacterClass::none;
        const bool isKnown = TypeOf<CharacterClass>().FromText(&characterClass, name);
        // Names that aren't a known class are skipped, since the value is used as an index.
        if (isKnown && characterClass != CharacterClass::none)
            classCheckboxs[static_cast<std::size_t>(characterClass)]->SetOn(true);
    }
    for (const std::string& name : query.collections) {
        if (name == "mystic") {
            // The listener from OnCreated makes the slider usable when this checkbox goes on.
            mysticCheckbox->SetValue(true);
            mysticSlider->SetValue(query.collectibleCount);
        } else if (name == "origin") {
            originCheckbox->SetValue(true);
        } else if (name == "meo" || name == "meo_2") {
            // Both names share a checkbox, and ReadControls writes both back.
            meoCheckbox->SetValue(true);
        }
    }
    // Relies on ResetControls having moved the maximum to its upper end. If it were still at 2,
    // OnMinPurenessChanged would pull a saved minimum of 4 back to 2.
    purenessMinSlider->SetValue(query.purenessMin);
    purenessMaxSlider->SetValue(query.purenessMax);
    if (query.parts) {
        // The query stores abilities, but the view works with part IDs. Abilities without a known
        // part are dropped.
        for (const std::string& ability : query.parts->All()) {
            if (const PartData* part = PartsData::GetByAbilityId(ability)) partTags.push_back(part->partId);
        }
    }
    BuildPartGroups();
}

void VexoFilterView::BuildPartGroups() {
    std::vector<std::vector<PartData>> byClass(partGroup.size());
    for (const PartData* part : PartsData::GetAll()) {
        const auto classIndex = static_cast<std::size_t>(part->characterClass);
        // The class number selects the group. With 6 groups, for instance, a part of class 6 or
        // higher isn't listed.
        if (classIndex < byClass.size()) byClass[classIndex].push_back(*part);
    }
    constexpr bool breaksLines = true;
    for (std::size_t i = 0; i < partGroup.size(); ++i) {
        // Has to be checked before the next statement moves the list away.
        partGroup[i]->GetObject()->SetActive(!byClass[i].empty());
        partGroup[i]->SetInfo(LocText::Get("locid.class." + std::to_string(i)), std::move(byClass[i]),
                              partTags, breaksLines);
    }
    RefreshSelectedGroup();
}

void VexoFilterView::RefreshSelectedGroup() {
    std::vector<PartData> chosen;
    for (const std::string& id : partTags) {
        if (const PartData* part = PartsData::GetById(id)) chosen.push_back(*part);
    }
    const std::string noTitle;
    constexpr bool breaksLines = false;
    selectingPartGroup->SetInfo(noTitle, std::move(chosen), partTags, breaksLines);
    // The last tag is the latest choice; null stands for no choice.
    lastChosen->Show(partTags.empty() ? nullptr : PartsData::GetById(partTags.back()));
}

void VexoFilterView::OnPartTagChanged(const std::string& partId, bool isOn) {
    const PartData* changed = PartsData::GetById(partId);
    if (!changed) return;
    // The affected IDs are collected first, because the second loop erases from `partTags`, which
    // the first one iterates over. If horn A is chosen and horn B is turned on, the list is B, A:
    // both are erased, A is switched off and B on in the groups, and B is appended.
    std::vector<std::string> changedTags = {partId};
    // A Vexo has only one part of each type, so a new choice replaces the others of its type.
    for (const std::string& id : partTags) {
        const PartData* other = PartsData::GetById(id);
        const bool isSameType = other && other->type == changed->type;
        if (isOn && id != partId && isSameType) changedTags.push_back(id);
    }
    for (const std::string& id : changedTags) {
        // Erased even when the tag is turned on, so a repeated event can't add it twice.
        std::erase(partTags, id);
        const bool isChosen = isOn && id == partId;
        for (const Ref<FilterPartGroup>& group : partGroup) group->ForceChangeTag(id, isChosen);
    }
    if (isOn) partTags.push_back(partId); // at the end, as the latest choice
    RefreshSelectedGroup();
}

void VexoFilterView::OnMinPurenessChanged(int value) {
    // The minimum can't pass the maximum: with a maximum of 3, moving it to 5 sets it back to 3. A
    // further call then finds 3 < 3 false and stops.
    if (purenessMaxSlider->GetValue() < value) purenessMinSlider->SetValue(purenessMaxSlider->GetValue());
}
void VexoFilterView::OnMaxPurenessChanged(int value) {
    // The mirror image: with a minimum of 4, a maximum of 2 becomes 4.
    if (value < purenessMinSlider->GetValue()) purenessMaxSlider->SetValue(purenessMinSlider->GetValue());
}

void VexoFilterView::OnSearchPartTextChanged() {
    for (const Ref<FilterPartGroup>& group : partGroup) group->SetSearchText(searchPartInput->GetText());
}

void VexoFilterView::OnClearButtonClicked() {
    // Clears only the controls; the saved filter stays until the player applies. The groups are
    // rebuilt last, since they take their selection from `partTags`, which is emptied here.
    ResetControls();
    searchPartInput->SetTextSilently("");
    BuildPartGroups();
}

VexoFilterQuery VexoFilterView::ReadControls() const {
    VexoFilterQuery query;
    for (std::size_t i = 0; i < classCheckboxs.size(); ++i) {
        if (classCheckboxs[i]->IsOn()) query.classes.emplace_back(NameOf(static_cast<CharacterClass>(i)));
    }
    // The server can only search for one collection at a time.
    if (mysticCheckbox->GetValue()) {
        // If several boxes are checked, mystic wins over origin, and origin over meo. The others
        // are not saved, so they are off when the view opens again.
        query.collections = {"mystic"};
        query.collectibleCount = mysticSlider->GetValue();
    } else if (originCheckbox->GetValue()) {
        query.collections = {"origin"};
    } else if (meoCheckbox->GetValue()) {
        query.collections = {"meo", "meo_2"};
    }
    query.purenessMin = purenessMinSlider->GetValue();
    query.purenessMax = purenessMaxSlider->GetValue();
    for (const std::string& id : partTags) {
        const PartData* part = PartsData::GetById(id);
        if (!part) continue;
        // Created with the first known part, so `parts` stays unset without a choice, as IsDefault
        // requires.
        if (!query.parts) query.parts.emplace();
        if (auto* list = query.parts->Find(part->type)) list->push_back(part->GetAbilityId());
    }
    return query;
}

void VexoFilterView::OnApplyButtonClicked() {
    // Saving and setting the flag must precede Hide, because OnHided passes the flag to onFinish,
    // where the new filter should already be available.
    ReadControls().Save();
    isAccepted = true;
    Hide();
}
