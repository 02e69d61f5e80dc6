/*
 * Turns a filter into ticked toggles and back. OnBeforeShow sets the toggles from the data, and
 * from then on they alone hold the player's choice; `viewData` is kept for its callback. The reset
 * methods clear toggles and refresh the titles, and OnApply builds a new filter from what is
 * ticked. Until then the caller's filter is untouched, so closing the view in another way changes
 * nothing.
 */
#include "social/guild/vexos/GuildVexoFilterDialog.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Letters.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "localization/texts/GuildTexts.h"
#include "ui/creatures/ClassCheckbox.h"

#include <fmt/format.h>

#include <algorithm>

REFLECT(GuildVexoFilterDialog, BaseUIView) {
    FIELDS(panelStatus, tmpStatuses, tmpClasses, tmpCollections, clearStatuses, clearClasses,
           clearCollections, statusToggles, classToggles, collectionToggles);
    METHODS(OnApply, OnResetStatus, OnResetClass, OnResetCollection, OnResetAll, UpdateTitles);
}

using Toggles = std::vector<Ref<Toggle>>;

static void SetOn(const Toggles& toggles, const std::vector<std::string>& names) {
    for (const Ref<Toggle>& toggle : toggles) {
        // With no names every toggle is switched off, which the reset methods use. A name without
        // a toggle is ignored, and so is missing from the filter that OnApply builds.
        toggle->SetValue(std::ranges::any_of(names, [&](const std::string& name) {
            return Letters::EqualIgnoringCase(name, toggle->GetObject()->name);
        }));
    }
}

static std::vector<std::string> ReadOn(const Toggles& toggles) {
    std::vector<std::string> names;
    for (const Ref<Toggle>& toggle : toggles) {
        // Gives the names as the layout spells them. GuildVexoFilterParams compares statuses
        // exactly, so the status toggles must be spelled like the results of GetUiStatus; for
        // collections the letter case doesn't matter.
        if (toggle->GetValue()) names.push_back(toggle->GetObject()->name);
    }
    return names;
}

void GuildVexoFilterDialog::OnCreated() {
    // A toggle's position is the value of its class: the third stands for CharacterClass 2. The
    // layout must keep the order of the enum, as OnBeforeShow and OnApply count on it too.
    for (std::size_t i = 0; i < classToggles.size(); ++i)
        classToggles[i]->SetInfo(static_cast<CharacterClass>(i), false);
}

void GuildVexoFilterDialog::OnBeforeShow(const GuildVexoFilterData& data) {
    viewData = data;
    // Lists that don't filter by status hide that whole section.
    panelStatus->SetActive(data.withStatus);
    SetOn(statusToggles, data.paras.statuses);
    for (std::size_t i = 0; i < classToggles.size(); ++i)
        classToggles[i]->SetOn(std::ranges::count(data.paras.classes, static_cast<CharacterClass>(i)) > 0);
    SetOn(collectionToggles, data.paras.collections);
    UpdateTitles();
}

void GuildVexoFilterDialog::UpdateTitles() {
    // Takes the count as a signed number, which both std::ssize and count_if return.
    const auto show = [](Label& title, SceneObject& clear, const LocText::Text& text, std::ptrdiff_t count) {
        title.SetText(fmt::format("{} <color=accent-dark>({})</color>", text(), count));
        clear.SetActive(count > 0);
    };
    show(*tmpStatuses, *clearStatuses, LocText::Guild::VexoStatus, std::ssize(ReadOn(statusToggles)));
    show(*tmpClasses, *clearClasses, LocText::Guild::VexoClass,
         std::ranges::count_if(classToggles, &ClassCheckbox::IsOn));
    show(*tmpCollections, *clearCollections, LocText::Guild::VexoCollection,
         std::ssize(ReadOn(collectionToggles)));
}

void GuildVexoFilterDialog::OnResetStatus() {
    SetOn(statusToggles, {});
    UpdateTitles();
}
void GuildVexoFilterDialog::OnResetClass() {
    for (const Ref<ClassCheckbox>& one : classToggles) one->SetOn(false);
    UpdateTitles();
}
void GuildVexoFilterDialog::OnResetCollection() {
    SetOn(collectionToggles, {});
    UpdateTitles();
}
void GuildVexoFilterDialog::OnResetAll() {
    // Each of these also updates the titles, so no further call is needed.
    OnResetStatus();
    OnResetClass();
    OnResetCollection();
}

void GuildVexoFilterDialog::OnApply() {
    GuildVexoFilterParams chosen{.statuses = ReadOn(statusToggles), .collections = ReadOn(collectionToggles)};
    // If no class is ticked `classes` stays empty, which matches all classes and not none.
    for (std::size_t i = 0; i < classToggles.size(); ++i) {
        if (classToggles[i]->IsOn()) chosen.classes.push_back(static_cast<CharacterClass>(i));
    }
    Hide();
    viewData.callback(chosen);
}
