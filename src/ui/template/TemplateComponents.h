#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"

#include <string_view>

class Image;

// The parts of TemplateKit that are layouts of their own, in assets/views/Template. Servers know them by
// their URLs.

/// A button that shows its state by itself, by the names of "pages": "up", "over", "down", and
/// "selectedOver". One that can be chosen is "down" while it is.
class BtnBase : public Button {
public:
    static constexpr std::string_view URL = "ui://t35izj8hoy5esgo";

    /// Whether a click chooses it, and whether another one takes that back.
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

/// Fills each entry of its open list by the renderer, if it has one.
class ComboBoxBase : public Dropdown {
public:
    static constexpr std::string_view URL = "ui://t35izj8hoy5esgp";

    Callback<int, SceneObject&> itemRenderer;

protected:
    void OnEntryMade(int index, SceneObject& entry) override;
};

class ProgressBarBase : public Component {
public:
    static constexpr std::string_view URL = "ui://t35izj8h12rhs64";

    /// From 0 to 1.
    void SetValue(float share);

    Ref<Image> bgLoader;
    Ref<Image> bar;
    Ref<Image> bar_v;
    Ref<Label> title;
    /// The bar's size when it is full.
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

/// A page that scrolls. Its content grows with what is in it.
class TemplateScrollPage : public Component {
public:
    Ref<SceneObject> content;

protected:
    void OnLateFrame() override;
};
