#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"

#include <string_view>

class Image;

// The elements of TemplateKit that have a layout in assets/views/Template. Servers refer to them by URL.

/// A button that doesn't draw its own state. Instead, it reports the state's name, which is called a page:
/// "up", "over", "down" or "selectedOver". A selected button is "down", or "selectedOver" under the pointer.
class BtnBase : public Button {
public:
    static constexpr std::string_view URL = "ui://t35izj8hoy5esgo";

    /// What a click does: nothing to the selection, toggle it, or select the button.
    enum class Mode { Common, Check, Radio };
    Mode mode = Mode::Common;

    bool IsSelected() const { return isSelected; }
    void SetSelected(bool value);
    std::string_view GetPage() const;
    Event<std::string_view> onPageChanged;

protected:
    void OnCreated() override;

private:
    void OnChosen();
    void NotifyPage() { onPageChanged(GetPage()); }

    bool isSelected = false;
};

/// A dropdown whose entries `itemRenderer` fills in, if it is set.
class ComboBoxBase : public Dropdown {
public:
    static constexpr std::string_view URL = "ui://t35izj8hoy5esgp";

    Callback<int, SceneObject&> itemRenderer;

protected:
    void OnEntryCreated(int index, SceneObject& entry) override;
};

class ProgressBarBase : public Component {
public:
    static constexpr std::string_view URL = "ui://t35izj8h12rhs64";

    /// `share` is between 0 and 1.
    void SetValue(float share);

    Ref<Image> bgLoader;
    Ref<Image> bar;
    Ref<Image> bar_v;
    Ref<Label> title;
    /// The size of the full bar.
    Vec2 full;
};

class TemplatePlainComponent : public Component {
public:
    static constexpr std::string_view URL = "ui://t35izj8h12rhsgm";
};

class TemplateListA : public Component {
public:
    static constexpr std::string_view URL = "ui://t35izj8hib7lsha";
    Ref<SceneObject> list;
};

class TemplateListB : public Component {
public:
    static constexpr std::string_view URL = "ui://t35izj8hoy5esgq";
    Ref<SceneObject> list;
};

class TemplateBgItem : public Component {
public:
    static constexpr std::string_view URL = "ui://t35izj8hoy5esgn";
    Ref<Image> bgLoader;
};

/// A scrollable page. Its content area grows to fit the elements in it.
class TemplateScrollPage : public Component {
public:
    Ref<SceneObject> content;

protected:
    void OnLateFrame() override;
};
