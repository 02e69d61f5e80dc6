#pragma once

#include "engine/core/Component.h"

#include <string>

class BasePage;
class ToggleGroup;

/// Tabs of which each shows its page, the one that is named like it:
///
///     <rect type="TabPages">
///       <row id="tabs" type="ToggleGroup"> <tab id="Battles" …/> <tab id="Towers" …/> </row>
///       <rect id="pages"> <rect id="Battles" type="BasePage"> … </rect> <rect id="Towers" type="BasePage"> …
///       </rect> </rect>
///     </rect>
///
/// It begins with the first, unless it is opened at another. A page is told when it comes and goes.
class TabPages : public Component {
public:
    /// As if the player had touched the tab. One that there isn't changes nothing.
    void Open(const std::string& name);
    /// None before the first is shown.
    BasePage* GetPage() const { return current; }

protected:
    void OnCreated() override;
    void OnFirstFrame() override;

private:
    friend Reflection;

    void ShowPage(const std::string& name);

    Ref<ToggleGroup> tabs;
    Ref<SceneObject> pages;
    Ref<BasePage> current;
};
