#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class SceneObject;

/// A view, a scene or a list entry, read from an XML file in assets/. Code and other layouts name it by its
/// path without the ending, such as "views/NewUI/Shop":
///
///     <view type="ShopConfirmView" rect="fill">
///       <panel id="window" rect="center 900x560" sprite="ui/window">
///         <label id="textTitle" rect="top 0,-40 800x64" size="40" align="center"/>
///         <button id="pay" rect="bottom 0,48 260x84" on-click="OnSubmit" text="locid.buy"/>
///       </panel>
///     </view>
///
/// A tag stands for a set of components (see LayoutTag); `type` adds more by class name. An attribute, in
/// kebab or camel case, sets a field of the first component that has it. `id`, `rect`, `active`, `layer` and
/// `tag` belong to the object itself, and `enabled` to the first component in `type`, or else to the tag's
/// first. All objects below one with a rectangle have a rectangle, too.
///
/// A field that refers to an object takes its id or a path of ids. If the layout doesn't set the field, it
/// gets the object whose id is the field's name: one below the component's own object, or else one anywhere
/// in the file. If there is none, that is logged. OPTIONAL fields and lists of references differ: they are
/// only searched for from the component's own object down, and may stay empty without a message. A list gets
/// the children of the object that is found.
///
/// `on-click="OnSubmit"` calls this operation of the nearest component that has it, on the same object or
/// above. `on-click="shop.Pick(2, #row)"` calls one of the object `shop`, and passes 2 and the object `row`.
///
/// An object may also contain:
/// - <component type="Pulse" speed="2"/>, which adds a component with its own attributes;
/// - <set field="layers"><item type="Panel"/>…</set>, which fills a list of records, even nested ones;
/// - <use layout="views/Components/PriceView" id="price"/>, which inserts another layout.
class Layout {
public:
    ~Layout();

    /// Returns the layout at a path such as "views/NewUI/Shop". If it is missing or faulty, logs the file,
    /// the line and the cause, and returns null.
    static std::shared_ptr<const Layout> Get(std::string_view path);
    static bool Exists(std::string_view path);

    /// Creates the layout's objects below `parent`. Without a parent, they stay inactive until SetParent or
    /// Scenes::Adopt is called.
    SceneObject* Create(SceneObject* parent) const;
    /// Creates the layout's objects as roots of the running scene, without the root of the file.
    void CreateScene() const;

    /// The inactive original that Create copies. Not to be changed.
    const SceneObject& GetTemplate() const { return *original; }

    /// Returns the paths of all layouts that the one at `path` uses, directly or indirectly, followed
    /// by `path` itself.
    static std::vector<std::string> GetParts(std::string_view path);
    /// Reads a layout ahead of its use.
    static void Fetch(const std::string& path);
    /// Forgets all layouts, so that changed files are read again.
    static void ClearCache();

private:
    friend class LayoutBuilder;

    Layout() = default;

    SceneObject* original = nullptr;
};

/// Defines a tag for layouts: the components that it stands for, and a function that prepares the object
/// before its attributes are read.
///
///     static const LayoutTag button("button", "Image, Button, PressEffect", [](SceneObject& object) { … });
struct LayoutTag {
    LayoutTag(std::string name, std::string components, std::function<void(SceneObject&)> finish = nullptr,
              bool hasRect = true);
};
