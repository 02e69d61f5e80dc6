#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/ToggleGroup.h"

/// The tabs of the Widgets scene. Whenever a tab is opened, it creates its page from the layout of that name.
class WidgetsSample : public Component {
public:
    Ref<ToggleGroup> tabs;

protected:
    void OnCreated() override {
        for (Toggle* tab : tabs->GetToggles()) {
            const auto onTabChanged = [this, tab](bool isOn) {
                if (isOn) Open(tab->GetObject()->name);
            };
            tab->onValueChanged.Add(this, onTabChanged);
        }
    }

private:
    void Open(const std::string& name) {
        if (page) page->DestroyNow();
        page = Layout::Get("scenes/widgets/" + name)->Create(GetObject());
    }

    Ref<SceneObject> page;
};

REFLECT(WidgetsSample, Component) {
    FIELDS(tabs);
}
