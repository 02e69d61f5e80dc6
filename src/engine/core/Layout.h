#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class SceneObject;

/// A view, a scene or a list entry as written in an XML file below assets/, called by its path without the
/// ending:
///
///     <view type="ShopConfirmView" rect="fill">
///       <panel id="window" rect="center 900x560" sprite="ui/window">
///         <label id="textTitle" rect="top 0,-40 800x64" size="40" align="center"/>
///         <button id="pay" rect="bottom 0,48 260x84" on-click="OnSubmit" text="locid.buy"/>
///       </panel>
///     </view>
///
/// A tag names a bundle of components (see LayoutTag); `type` adds more by class name. Attributes set the
/// fields of those components, in kebab or camel case, the first that has one; `id`, `rect`, `active`,
/// `layer` and `tag` belong to the object itself, and `enabled` to the first component that `type` names.
/// Below an object with a rectangle all others have one too.
///
/// A reference takes an object's id or a path of ids. One that is left unset takes the object named like the
/// field, below the component's own object or else anywhere in the file; a list of references takes the
/// children of that object. What still finds none is logged. `on-click="OnSubmit"` binds an operation of the
/// nearest `type` above; `on-click="shop.Pick(2, #row)"` one of another object, with fixed arguments and
/// objects.
///
/// Inside an object, <component type="Pulse" speed="2"/> adds a component whose attributes are its own, <set
/// field="layers"><item type="Panel"/>…</set> fills a list of records, which may hold further ones, and <use
/// layout="views/Components/PriceView" id="price"/> puts another layout there.
class Layout {
public:
    ~Layout();

    /// The layout at a path such as "views/NewUI/Shop"; none when it is missing or faulty, which is logged
    /// with the file, the line and what was expected.
    static std::shared_ptr<const Layout> Get(std::string_view path);
    static bool Exists(std::string_view path);

    /// Makes the objects below a parent; without one they sleep until they get one.
    SceneObject* Create(SceneObject* parent) const;
    /// Makes each object below the file's root a root of the running scene.
    void CreateScene() const;

    /// The sleeping root from which all others are copied, to be looked at only.
    const SceneObject& GetPattern() const { return *original; }

    /// The layouts that this one consists of, itself last; and the reading of one of them ahead of its use.
    static std::vector<std::string> GetParts(std::string_view path);
    static void Fetch(const std::string& path);
    /// Forgets all, so that changed files are read again.
    static void ClearCache();

private:
    friend class LayoutBuilder;

    Layout() = default;

    SceneObject* original = nullptr;
};

/// A tag for layouts: the components it stands for, and what else the object gets before its attributes are
/// read.
///
///     static const LayoutTag button("button", "Image, Button, PressEffect", [](SceneObject& object) { … });
struct LayoutTag {
    LayoutTag(std::string name, std::string components, std::function<void(SceneObject&)> finish = nullptr,
              bool hasRect = true);
};
