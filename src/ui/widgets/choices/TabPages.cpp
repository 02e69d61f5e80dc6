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
        tab->onValueChanged.Add({this, [this, name = tab->GetObject()->name](bool isOn) {
                                     if (isOn) ShowPage(name);
                                 }});
    }
}

void TabPages::OnFirstFrame() {
    const auto toggles = tabs->GetToggles();
    const Toggle* first = tabs->GetActive() ? tabs->GetActive() : toggles.empty() ? nullptr : toggles.front();
    if (!current && first) Open(first->GetObject()->name);
}

void TabPages::Open(const std::string& name) {
    for (Toggle* tab : tabs->GetToggles()) {
        if (tab->GetObject()->name != name) continue;
        tab->SetValueSilently(true);
        ShowPage(name);
    }
}

void TabPages::ShowPage(const std::string& name) {
    for (const SceneObject* object : pages->GetChildren()) {
        auto* page = object->GetComponent<BasePage>();
        if (!page || object->name != name || page == current) continue;
        if (current) current->Hide();
        current = page;
        page->Show();
    }
}
