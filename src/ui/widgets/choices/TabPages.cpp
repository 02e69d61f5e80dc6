/*
 * Shows one page at a time, chosen by the name that it shares with its tab. Taps arrive through
 * the tabs' change events and code calls Open; both lead to ShowPage, which hides the current page
 * before it shows the next.
 */
#include "ui/widgets/choices/TabPages.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/ToggleGroup.h"
#include "ui/loading/BasePage.h"

REFLECT(TabPages, Component) {
    FIELDS(tabs, pages);
}

void TabPages::OnCreated() {
    for (SceneObject* page : pages->GetChildren()) page->SetActive(false);
    for (Toggle* tab : tabs->GetToggles()) {
        const auto onTabChanged = [this, name = tab->GetObject()->name](bool isOn) {
            // The tab that is switched off reports a change too, which must not show its page.
            if (isOn) ShowPage(name);
        };
        tab->onValueChanged.Add(this, onTabChanged);
    }
}

void TabPages::OnFirstFrame() {
    if (current) return;
    const auto toggles = tabs->GetToggles();
    const Toggle* first = tabs->GetActive();
    if (!first && !toggles.empty()) first = toggles.front();
    if (first) Open(first->GetObject()->name);
}

void TabPages::Open(const std::string& name) {
    for (Toggle* tab : tabs->GetToggles()) {
        if (tab->GetObject()->name != name) continue;
        // Silent, so that the handler from OnCreated doesn't run as well. The direct call below
        // also works if the tab is already on.
        tab->SetValueSilently(true);
        ShowPage(name);
    }
}

void TabPages::ShowPage(const std::string& name) {
    for (const SceneObject* object : pages->GetChildren()) {
        auto* page = object->GetComponent<BasePage>();
        // Choosing the current page again must not hide and show it once more.
        if (!page || object->name != name || page == current) continue;
        if (current) current->Hide();
        current = page;
        page->Show();
    }
}
