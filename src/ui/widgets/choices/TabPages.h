#pragma once

#include "engine/core/Component.h"

#include <string>

class BasePage;
class ToggleGroup;

/// Tabs that each show the page with the same name:
///
///     <rect type="TabPages">
///       <row id="tabs" type="ToggleGroup"> <tab id="Battles" …/> <tab id="Towers" …/> </row>
///       <rect id="pages">
///         <rect id="Battles" type="BasePage"> … </rect> <rect id="Towers" type="BasePage"> … </rect>
///       </rect>
///     </rect>
///
/// The first tab is shown, unless another one has been opened before the first frame. Each page is notified
/// when it is shown and hidden.
class TabPages : public Component {
public:
    /// Selects a tab as if the player had tapped it. Does nothing if there's no such tab.
    void Open(const std::string& name);
    /// The visible page; null before the first one is shown.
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
