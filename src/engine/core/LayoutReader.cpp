/*
 * Turns an XML layout into an inactive tree of objects. ReadLayout loads the file and runs a
 * LayoutBuilder, which creates objects, components and plain fields while it walks the nodes, and
 * queues references and events as closures. These run once the tree is complete; then references
 * that are still empty are bound by field name, and the OnFieldsSet hooks are called. A Fault
 * thrown on the way carries a position in the text, which ReadLayout logs as a line number before
 * it returns null.
 */
#include "engine/core/LayoutReader.h"

#include "engine/core/Resources.h"
#include "engine/core/Scenes.h"

#include <fmt/ranges.h>
#include <pugixml.hpp>

#include <algorithm>
#include <map>
#include <set>

namespace {

struct Tag {
    std::vector<std::string> components;
    // May be empty. It runs when the object has its components but before attributes are set, so
    // the layout's attributes override what it prepares.
    std::function<void(SceneObject&)> finish;
    // Only a default: a `rect` attribute or a parent with a rectangle gives the object one in any
    // case, and a `position` attribute switches the default off.
    bool hasRect = true;
};

std::map<std::string, Tag, std::less<>>& Tags() {
    // A local static, so that the table exists as soon as the first LayoutTag registers itself,
    // even if that happens while static objects of other files are initialised.
    static std::map<std::string, Tag, std::less<>> tags = {
        {"object", Tag{.hasRect = false}},
        {"scene", Tag{.hasRect = false}},
        {"rect", Tag()},
        {"view", Tag()},
    };
    return tags;
}

std::string Trim(std::string_view text) {
    const std::size_t first = text.find_first_not_of(" \t\r\n");
    // Blank text must end here, since substr would throw for a start at npos.
    if (first == std::string_view::npos) return {};
    return std::string(text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1));
}

// Drops empty parts, so "Image, , Button," gives "Image" and "Button". A part can't contain a
// comma, since there is no way to escape one.
std::vector<std::string> SplitList(std::string_view text) {
    std::vector<std::string> parts;
    while (!text.empty()) {
        const std::size_t comma = std::min(text.find(','), text.size());
        if (std::string part = Trim(text.substr(0, comma)); !part.empty()) parts.push_back(std::move(part));
        // Skips the comma as well, but not past the end: for "a,b" it removes 2 characters, and
        // then 1 instead of 2, because no comma follows "b".
        text.remove_prefix(std::min(comma + 1, text.size()));
    }
    return parts;
}

/// Turns "on-click" into "onClick".
std::string FieldName(std::string_view attribute) {
    // Camel case passes through unchanged, so both spellings lead to the same field.
    std::string name;
    bool isAfterHyphen = false;
    for (const char c : attribute) {
        if (c == '-') {
            isAfterHyphen = true;
        } else {
            name += isAfterHyphen ? static_cast<char>(std::toupper(static_cast<unsigned char>(c))) : c;
            isAfterHyphen = false;
        }
    }
    return name;
}

/// For searches: while a layout is being built, all of its objects are inactive.
constexpr bool withInactive = true;

// Stops the build with a message for the layout's author. It keeps the position of the node, so a
// faulty attribute is reported at the line of its tag.
struct Fault : std::runtime_error {
    Fault(const pugi::xml_node& node, const std::string& expected)
        : runtime_error(expected)
        , offset(node.offset_debug()) {}
    std::ptrdiff_t offset;
};

struct File {
    std::string path;
    // Kept beside the document, because Where counts line breaks in it.
    std::string text;
    pugi::xml_document document;

    std::string Where(std::ptrdiff_t offset) const {
        const auto end = text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text));
        return fmt::format("{}:{}", path, std::count(text.begin(), end, '\n') + 1);
    }
};

std::string FileOf(std::string_view path) {
    return std::string(path) + ".xml";
}

// Logs the cause itself when it returns null, so callers needn't report it again.
std::unique_ptr<File> ReadFile(std::string_view path) {
    auto file = std::make_unique<File>();
    file->path = FileOf(path);
    const auto text = Resources::Read(file->path);
    if (!text) {
        Log::Error("Can't find layout {}", file->path);
        return nullptr;
    }
    file->text = *text;
    const auto result = file->document.load_buffer(text->data(), text->size());
    if (!result) {
        Log::Error("{}: {}", file->Where(result.offset), result.description());
        return nullptr;
    }
    return file;
}

} // namespace

LayoutTag::LayoutTag(std::string name, std::string components, std::function<void(SceneObject&)> finish,
                     bool hasRect) {
    // A later definition of the same tag replaces the earlier one, even a built-in one. Class
    // names are only looked up when a layout uses the tag, so the classes needn't be known yet.
    Tags().insert_or_assign(std::move(name), Tag{SplitList(components), std::move(finish), hasRect});
}

/// Builds an inactive object tree from one file: first the objects and their plain fields, then everything
/// that refers to other objects.
class LayoutBuilder {
public:
    explicit LayoutBuilder(const File& file)
        : file(file) {}
    /// Frees a tree that is incomplete because of a fault.
    ~LayoutBuilder() { delete root; }

    // Works once per builder, as it gives the root away at the end. If a step throws before that,
    // the destructor still owns the tree.
    std::shared_ptr<const Layout> Build() {
        BuildObject(file.document.first_child(), nullptr);
        for (const auto& setReference : deferred) setReference(); // now that all objects exist
        // The constructor is private, so make_shared couldn't call it.
        std::shared_ptr<Layout> layout(new Layout);
        // Must follow the deferred settings: it takes an empty reference or list for one that the
        // layout didn't set, and would otherwise bind fields that are about to be set.
        BindUnsetReferences(*root);
        // Collect all components before the first call, since the hooks may add more.
        for (Component* component : root->GetComponentsInChildren<Component>(withInactive))
            component->CallHook(&Component::OnFieldsSet, "OnFieldsSet");
        layout->original = std::exchange(root, nullptr);
        return layout;
    }

private:
    // Creates one object and, through ReadChildNodes, everything below it. The order matters:
    // components must exist before `finish` prepares them, and both must be done before attributes
    // look for their fields.
    SceneObject* BuildObject(const pugi::xml_node& node, SceneObject* parent) {
        if (std::string_view(node.name()) == "use") return BuildUse(node, parent);
        const auto tag = Tags().find(std::string_view(node.name()));
        if (tag == Tags().end()) throw Fault(node, fmt::format("unknown tag <{}>", node.name()));

        const bool isInRect = parent && parent->rectTransform;
        // For example, a <rect> with `position` at the top of a file gets no rectangle, while an
        // <object> below a parent with one does get it.
        const bool hasRectByDefault = tag->second.hasRect && !node.attribute("position");
        const bool hasRect = node.attribute("rect") || isInRect || hasRectByDefault;
        // Without an `id`, the object is named after its tag, so a <panel> can be found as
        // "panel".
        SceneObject* object =
            SceneObject::CreateDetached(node.attribute("id").as_string(node.name()), hasRect);
        // Recorded before anything else can throw, so that the destructor can free the incomplete
        // tree.
        if (!root) root = object;
        if (parent) Attach(object, parent);
        // Also runs if the object has its rectangle only by default or from its parent; ReadRect
        // then assumes "fill".
        if (hasRect) ReadRect(node, *object);
        for (const std::string& type : tag->second.components) AddComponent(node, *object, type);
        for (const std::string& type : SplitList(node.attribute("type").value()))
            AddComponent(node, *object, type);
        if (tag->second.finish) tag->second.finish(*object);

        // Must come before the child nodes. SetAttribute searches the whole tree below the object,
        // which at this point holds only what the tag and the components have created, so an
        // attribute can't land in a child from the layout.
        for (const pugi::xml_attribute& attribute : node.attributes()) SetAttribute(node, *object, attribute);
        ReadChildNodes(node, *object);
        return object;
    }

    void ReadChildNodes(const pugi::xml_node& node, SceneObject& object) {
        for (const pugi::xml_node& child : node.children()) {
            if (child.type() != pugi::node_element) continue;
            const std::string_view name = child.name();
            if (name == "component") {
                Component* component = AddComponent(child, object, child.attribute("type").value());
                for (const pugi::xml_attribute& attribute : child.attributes()) {
                    // Goes to this new component alone, while attributes of the object's own tag
                    // may go to any of its components.
                    if (std::string_view(attribute.name()) != "type") SetField(child, {component}, attribute);
                }
                for (const pugi::xml_node& set : child.children("set")) SetRecords(set, {component});
            } else if (name == "set") {
                // Sees only the components added so far, so a <set> for a component from a
                // <component> tag has to follow that tag or be nested in it.
                SetRecords(child, object.components);
            } else {
                BuildObject(child, &object);
            }
        }
    }

    // Inserts a copy of another layout, and then treats the <use> tag much like an object's own
    // tag. The used layout was built with its own file as the search range; references that are
    // still empty in the copy are searched for again among this file's objects.
    SceneObject* BuildUse(const pugi::xml_node& node, SceneObject* parent) {
        const auto used = Layout::Get(node.attribute("layout").value());
        // Null also if the layouts contain each other, since Layout::Get refuses a path that is
        // still being read. The used file's own fault has been logged by then, and this one adds
        // where it was used.
        if (!used) throw Fault(node, "<use> names a missing or broken layout");
        SceneObject* object = used->Create(nullptr);
        if (!root) root = object;
        if (parent) Attach(object, parent);
        // Without an `id`, the copy keeps the name of the used layout's root.
        if (node.attribute("id")) object->name = node.attribute("id").value();
        if (node.attribute("rect")) ReadRect(node, *object);
        for (const std::string& type : SplitList(node.attribute("type").value()))
            AddComponent(node, *object, type);
        // Here the whole inserted tree exists already, so an attribute can set a field of a
        // component deep inside it.
        for (const pugi::xml_attribute& attribute : node.attributes()) {
            if (std::string_view(attribute.name()) != "layout") SetAttribute(node, *object, attribute);
        }
        ReadChildNodes(node, *object);
        return object;
    }

    // Links both directions directly, so the object must not have a parent yet.
    static void Attach(SceneObject* object, SceneObject* parent) {
        object->parent = parent;
        parent->children.push_back(object);
        if (object->rectTransform) object->rectTransform->ApplyAnchors();
    }

    static void ReadRect(const pugi::xml_node& node, SceneObject& object) {
        // Without the attribute, the rectangle is read from "fill". A <use> with `rect` fails here
        // if the root of the used layout has no rectangle.
        const char* text = node.attribute("rect").as_string("fill");
        if (!object.rectTransform || !object.rectTransform->Read(text)) {
            throw Fault(
                node, fmt::format("rect=\"{}\" should read like \"fill 20\" or \"top 0,-40 800x64\"", text));
        }
    }

    static Component* AddComponent(const pugi::xml_node& node, SceneObject& object, const std::string& name) {
        const ClassType* type = ClassType::Find(name);
        if (!type) throw Fault(node, "unknown component " + name);
        // Only invalid_argument becomes a Fault with a line. Other exceptions go up to ReadLayout,
        // which logs them with the file alone.
        try {
            return object.AddComponent(*type);
        } catch (const std::invalid_argument& error) {
            throw Fault(node, error.what());
        }
    }

    // Handles the object's own attributes first and takes every other name for a field. That
    // includes `position`, which BuildObject has only checked for.
    void SetAttribute(const pugi::xml_node& node, SceneObject& object, const pugi::xml_attribute& attribute) {
        const std::string_view name = attribute.name();
        if (name == "id" || name == "rect" || name == "type") return; // already read
        if (name == "active") {
            object.active = attribute.as_bool();
        } else if (name == "tag") {
            object.tag = attribute.value();
        } else if (name == "layer") {
            object.layer = LayerNumber(attribute.value());
        } else if (name == "enabled") {
            // Passes a single candidate, so that SetField can't pick another component that has
            // the field, too.
            SetField(node, {&FindComponentToSwitch(node, object)}, attribute);
        } else {
            // Also search the objects that the tag has created inside this one, such as a button's label.
            std::vector<Component*> candidates;
            object.Walk(withInactive, [&](const SceneObject& part) {
                candidates.insert(candidates.end(), part.components.begin(), part.components.end());
                return false; // continues with the next object
            });
            SetField(node, candidates, attribute);
        }
    }

    /// Returns the component that `enabled` applies to: the first in `type`, or else the tag's first.
    static Component& FindComponentToSwitch(const pugi::xml_node& node, const SceneObject& object) {
        const std::vector<std::string> types = SplitList(node.attribute("type").value());
        for (Component* component : object.components) {
            // Without a `type`, the transform is passed over, since it would otherwise count as
            // the tag's first component. With type="Pulse, Fade", only the name "Pulse" is
            // compared.
            const bool isMeant =
                types.empty() ? component != object.transform : component->GetType().name == types.front();
            if (isMeant) return *component;
        }
        throw Fault(node, "there's no component that \"enabled\" could apply to");
    }

    void SetField(const pugi::xml_node& node, const std::vector<Component*>& components,
                  const pugi::xml_attribute& attribute) {
        const std::string name = FieldName(attribute.name());
        // The first component with the field gets the value and ends the search, so the order of
        // the candidates decides when several have a field of this name.
        for (Component* component : components) {
            const auto field = component->GetType().FindField(name);
            if (!field) continue;
            // The cast yields the start of the complete object, whatever its base classes. From
            // there, `In` finds the part that declares the field.
            void* owner = field.In(dynamic_cast<void*>(component));
            SetValue(node, *field.member, owner, *component, attribute.value());
            return;
        }
        // A set, so that the message names each class once, even if several candidates share it.
        std::set<std::string> asked;
        for (const Component* component : components) asked.insert(component->GetType().name);
        throw Fault(node, fmt::format("no field {} in {}", name, fmt::join(asked, ", ")));
    }

    /// Sets a field from its text. References and events are deferred until all objects exist.
    void SetValue(const pugi::xml_node& node, const Field& field, void* owner, Component& component,
                  std::string text) {
        // A property has no storage to fill later, so its setter is called at once, while the tree
        // may still be incomplete. The text is converted to the property's type first, and a type
        // without a conversion is reported like a bad value.
        if (field.IsProperty()) {
            const Any value = field.type->convert ? field.type->convert(Any(text)) : Any();
            if (value.IsNone()) throw Fault(node, BadValue(field, text));
            try {
                field.set(owner, value.Data());
            } catch (const std::exception& error) {
                throw Fault(node, fmt::format("{}=\"{}\" failed: {}", field.name, text, error.what()));
            }
            return;
        }
        // Deferred actions keep this address until the end of the build. The storage must not move
        // before they run, which is why lists get their final size before their elements are set.
        void* value = field.In(owner);
        // References and events are set at the end, because they may name objects that are created later.
        if (field.type->AsReference()) {
            // Captures the field's description by reference, so that must live until Build has run
            // the action. The node is a light handle into the document, which the file keeps
            // alive.
            deferred.push_back([this, node, &field, value, &component, text = std::move(text)] {
                const bool isSet =
                    SetReference(*field.type->AsReference(), value, FindObject(component, text));
                if (!isSet) {
                    throw Fault(node, fmt::format("{}=\"{}\": found no object for {}", field.name, text,
                                                  field.type->name));
                }
            });
        } else if (const auto* event = field.type->AsEvent()) {
            // The binding is read late as well, since both its target and its arguments may name
            // objects that come further down in the file.
            deferred.push_back([this, node, event, value, &component, text = std::move(text)] {
                try {
                    event->Bind(value, ReadBinding(node, component, text));
                } catch (const std::invalid_argument& error) {
                    throw Fault(node, error.what());
                }
            });
        } else if (const auto* list = field.type->AsList()) {
            SetList(node, field, *list, value, component, text);
        } else if (!field.type->FromText(value, text)) {
            throw Fault(node, BadValue(field, text));
        }
    }

    // Replaces the list with one element per part: "a, b" gives two, which are set in this order.
    // An empty text leaves an empty list, which BindUnsetReferences treats as unset if its
    // elements are references.
    void SetList(const pugi::xml_node& node, const Field& field, const ListType& list, void* value,
                 Component& component, const std::string& text) {
        const std::vector<std::string> parts = SplitList(text);
        list.Resize(value, parts.size());
        for (std::size_t i = 0; i < parts.size(); ++i) {
            // Describes an element as if it were a field, so that SetValue can handle it like any
            // other value. Messages then show the name of the list.
            Field element;
            element.name = field.name;
            element.type = list.element;
            element.offset = 0; // list.At returns the element's own address
            elementFields.push_back(std::make_unique<Field>(element)); // deferred actions refer to it
            SetValue(node, *elementFields.back(), list.At(value, i), component, parts[i]);
        }
    }

    /// Fills a list of records from <set field="layers"><item type="Panel" layer="panel"/></set>. For a
    /// single record, the attributes are in the <set> tag itself.
    void SetRecords(const pugi::xml_node& node, const std::vector<Component*>& components) {
        const std::string name = FieldName(node.attribute("field").value());
        for (Component* component : components) {
            const auto field = component->GetType().FindField(name);
            // Unlike SetField, the search goes on after a match by name: a property, or a field
            // that FillRecords refuses, leaves the next component its chance.
            if (!field || field->IsProperty()) continue;
            // `owner` is the component's base class that declares the field, or the component itself.
            void* owner = field.In(dynamic_cast<void*>(component));
            void* value = field->In(owner);
            if (FillRecords(node, *field->type, value, *component)) return;
        }
        throw Fault(node, fmt::format("no component here has records named {}", name));
    }

    /// Returns false if the type is neither a record nor a list of records.
    bool FillRecords(const pugi::xml_node& node, const Type& type, void* value, Component& component) {
        if (const ClassType* record = type.AsClass()) {
            // For a single record, `node` is the <set> tag itself; in a list, each <item> takes
            // that role.
            FillRecord(node, *record, value, component);
            return true;
        }
        const ListType* list = type.AsList();
        const ClassType* record = list ? list->element->AsClass() : nullptr;
        if (!record) return false;
        const auto items = node.children("item");
        // Sized once before any record is filled, because references inside the records are
        // deferred with their addresses. A <set> without items empties the list.
        list->Resize(value, static_cast<std::size_t>(std::distance(items.begin(), items.end())));
        std::size_t index = 0;
        for (const pugi::xml_node& item : items) {
            FillRecord(item, *record, list->At(value, index), component);
            ++index;
        }
        return true;
    }

    // Sets the members of one record from the attributes of a <set> or <item>, and nested records
    // from the <set> tags inside. Names must belong to this record; other components aren't
    // searched.
    void FillRecord(const pugi::xml_node& node, const ClassType& record, void* value, Component& component) {
        const bool isSet = std::string_view(node.name()) == "set";
        const auto findMember = [&](const char* name) {
            const auto member = record.FindField(FieldName(name));
            if (!member) throw Fault(node, fmt::format("{} has no field {}", record.name, name));
            return member;
        };
        for (const pugi::xml_attribute& attribute : node.attributes()) {
            // Only in a <set> does `field` have this meaning. In an <item> it sets a member called
            // "field".
            if (isSet && std::string_view(attribute.name()) == "field") continue; // names the record itself
            const auto member = findMember(attribute.name());
            SetValue(node, *member.member, member.In(value), component, attribute.value());
        }
        for (const pugi::xml_node& inner : node.children("set")) {
            const auto member = findMember(inner.attribute("field").value());
            void* owner = member.In(value);
            // Recurses through FillRecords, so records and lists can be nested to any depth.
            if (!FillRecords(inner, *member->type, member->In(owner), component))
                throw Fault(inner, fmt::format("{} isn't a record or a list of records", member->name));
        }
    }

    static std::string BadValue(const Field& field, std::string_view text) {
        std::vector<std::string> allowed;
        if (const EnumType* enumeration = field.type->AsEnum()) {
            for (const auto& [name, number] : enumeration->values) allowed.push_back(name);
        }
        // Empty for types other than enums, where the message can only give the type's name.
        if (allowed.empty())
            return fmt::format("{}=\"{}\" isn't of type {}", field.name, text, field.type->name);
        return fmt::format("{}=\"{}\" isn't one of {}", field.name, text, fmt::join(allowed, ", "));
    }

    /// Returns the first object with this id, or at this path of ids, among `start` and everything below it.
    static SceneObject* FindBelow(const SceneObject& start, std::string_view path) {
        // For "window/pay", looks for an object "window" and then for "pay" from there. If that
        // one has no "pay", the walk continues with the next "window". Without a slash, the whole
        // path is one id.
        const std::size_t slash = path.find('/');
        SceneObject* found = nullptr;
        start.Walk(withInactive, [&](SceneObject& object) {
            if (object.name != path.substr(0, slash)) return false;
            found = slash == std::string_view::npos ? &object : object.Find(path.substr(slash + 1));
            return found != nullptr;
        });
        return found;
    }

    /// Searches the component's own object and everything below it, and then the whole file.
    SceneObject* FindObject(const Component& component, std::string_view path) const {
        // The near search comes first so that an id used several times in a file, as in repeated
        // rows, leads to the component's own part.
        SceneObject* near = FindBelow(*component.GetObject(), path);
        return near ? near : FindBelow(*root, path);
    }

    /// Points a reference to the object or to its first component that fits. Returns false if none fits.
    static bool SetReference(const ReferenceType& type, void* reference, SceneObject* object) {
        // Lets callers pass on the result of a search without checking it.
        if (!object) return false;
        if (type.Set(reference, object)) return true;
        // Try the transform last. Every object has one, and it would fit a Ref<Component> that is meant for
        // another component.
        for (Component* component : object->components) {
            if (component != object->transform && type.Set(reference, component)) return true;
        }
        return type.Set(reference, object->transform);
    }

    /// Parses "OnSubmit", "OnTab(1)" or "shop.Pick(2, #row)".
    Binding ReadBinding(const pugi::xml_node& node, const Component& component, std::string_view text) const {
        Binding binding;
        const std::size_t open = text.find('(');
        if (open != std::string_view::npos) {
            // The last closing bracket counts, so the arguments themselves may contain brackets.
            const std::size_t close = text.rfind(')');
            if (close == std::string_view::npos || close < open) throw Fault(node, "missing )");
            binding.arguments = ReadArguments(component, text.substr(open + 1, close - open - 1));
            text = text.substr(0, open);
        }
        // The arguments are cut off by now, so a dot in one, as in "OnScale(1.5)", isn't taken for
        // the separator. From "shop.Pick(2, #row)", "shop.Pick" is left, which gives the object
        // "shop" and the method "Pick".
        const std::size_t dot = text.rfind('.');
        Component* target = nullptr;
        if (dot == std::string_view::npos) {
            binding.method = Trim(text);
            target = FindOperationAbove(component, binding.method);
        } else {
            binding.method = Trim(text.substr(dot + 1));
            const SceneObject* object = FindObject(component, text.substr(0, dot));
            if (!object) throw Fault(node, fmt::format("unknown object {}", text.substr(0, dot)));
            // With a named object, only that object is searched, not those above it.
            target = FindOperation(*object, binding.method);
        }
        if (!target) {
            throw Fault(node, fmt::format("no component here or above has an operation {}", binding.method));
        }
        binding.target = target;
        const auto& parameters = ClassType::Of(*target)->FindMethod(binding.method)->parameters;
        // The numbers of arguments and parameters may differ here; arguments beyond the last
        // parameter stay as they are.
        for (std::size_t i = 0; i < std::min(binding.arguments.size(), parameters.size()); ++i) {
            PickComponent(*parameters[i].type, binding.arguments[i]);
        }
        return binding;
    }

    /// Parses a list of arguments such as "2, #row", in which "#" marks the id of an object.
    std::vector<Any> ReadArguments(const Component& component, std::string_view list) const {
        std::vector<Any> arguments;
        for (const std::string& argument : SplitList(list)) {
            // `front` needs text that isn't empty, which holds because SplitList drops empty
            // parts.
            const bool isObjectId = argument.front() == '#';
            if (isObjectId) {
                arguments.emplace_back(Ref<Object>(FindObject(component, argument.substr(1))));
            } else {
                // Numbers stay text here: "2, #row" gives the text "2" and a reference to the
                // object `row`.
                arguments.emplace_back(argument);
            }
        }
        return arguments;
    }

    /// Returns the last component of the object that has this operation; null if there is none.
    static Component* FindOperation(const SceneObject& object, std::string_view name) {
        Component* found = nullptr;
        for (Component* component : object.components) {
            // Continues after a match, so a later component wins. Those from `type` are added
            // after the tag's own and can thus take over an operation.
            if (component->GetType().FindMethod(name)) found = component;
        }
        return found;
    }

    /// Searches the component's own object and then those above it, the nearest first.
    static Component* FindOperationAbove(const Component& component, std::string_view name) {
        for (const SceneObject* object = component.GetObject(); object; object = object->parent) {
            if (Component* found = FindOperation(*object, name)) return found;
        }
        return nullptr;
    }

    /// If an operation takes a component, but the layout names an object, replaces the object with its first
    /// component that fits.
    static void PickComponent(const Type& wanted, Any& argument) {
        const auto* named = argument.As<Ref<Object>>();
        auto* object = named ? dynamic_cast<SceneObject*>(named->Get()) : nullptr;
        // `convert` is never null, since all parameters of operations have types with a default value.
        const auto fits = [&](const Any& value) { return !wanted.convert(value).IsNone(); };
        // Leaves plain text alone, and also an object that the operation accepts as it is. If no
        // component fits either, the argument keeps the object.
        if (!object || fits(argument)) return;
        for (Component* component : object->components) {
            const Any candidate = Ref<Object>(component);
            if (fits(candidate)) {
                argument = candidate;
                return;
            }
        }
    }

    /// Binds the fields that the layout hasn't set: a reference to the object whose id is the field's name,
    /// and a list of references to the children of that object. If a required reference finds no object, logs
    /// that. Objects for optional fields and lists are only searched for from the component's object down,
    /// since an object of that name elsewhere may belong to something else.
    void BindUnsetReferences(const SceneObject& object) const {
        for (Component* component : object.components) {
            for (const auto& field : component->GetType().AllFields()) {
                if (field->IsProperty()) continue;
                void* owner = field.In(dynamic_cast<void*>(component));
                void* value = field->In(owner);
                const auto* list = field->type->AsList();
                if (list && list->element->AsReference()) {
                    SceneObject* holder = FindBelow(object, field->name);
                    // A list that already has elements was filled earlier and is kept.
                    if (holder && list->Count(value) == 0) FillList(*list, value, *holder);
                    continue;
                }
                const auto* reference = field->type->AsReference();
                // Keeps references that are already set, be it by an attribute, a tag or a used
                // layout.
                if (!reference || reference->Get(value)) continue;
                SceneObject* named =
                    field->isOptional ? FindBelow(object, field->name) : FindObject(*component, field->name);
                const bool isSet = SetReference(*reference, value, named);
                if (!isSet && !field->isOptional) {
                    Log::Warning("{}: {}.{} of {} is unbound", file.path, component->GetType().name,
                                 field->name, object.GetPath());
                }
            }
        }
        // Also reaches objects that came from used layouts, so their empty references can be bound
        // to objects of this file.
        for (const SceneObject* child : object.children) BindUnsetReferences(*child);
    }

    // Adds an element first, because a reference needs storage to be set in, and takes it back if
    // the child doesn't fit. With children row, line, row, where only rows fit, the count goes 1,
    // 2, 1, 2, and the order of the children is kept.
    static void FillList(const ListType& list, void* value, const SceneObject& holder) {
        for (SceneObject* child : holder.children) {
            const std::size_t count = list.Count(value);
            list.Resize(value, count + 1);
            const bool isSet = SetReference(*list.element->AsReference(), list.At(value, count), child);
            if (!isSet) list.Resize(value, count);
        }
    }

    // Only referred to, so the file must outlive the builder.
    const File& file;
    // Owned by the builder until Build passes it to the layout; null before the first object and
    // after success.
    SceneObject* root = nullptr;
    // Run by Build in the order in which they were added.
    std::vector<std::function<void()>> deferred;
    /// Descriptions of list elements, which the deferred actions refer to.
    std::vector<std::unique_ptr<Field>> elementFields;
};

std::shared_ptr<const Layout> ReadLayout(std::string_view path) {
    const auto file = ReadFile(path);
    if (!file) return nullptr;
    try {
        return LayoutBuilder(*file).Build();
    } catch (const Fault& fault) {
        // A Fault knows its node and is logged with the line. The temporary builder is gone by now
        // and has freed the incomplete tree.
        Log::Error("{}: {}", file->Where(fault.offset), fault.what());
    } catch (...) {
        Log::Exception("Can't build " + file->path);
    }
    return nullptr;
}

// Parses the file without building it, so it works even if tags or components in it are unknown.
// Returns the paths in document order, possibly with repeats, and nothing if the file is missing
// or isn't valid XML.
std::vector<std::string> ListUsedLayouts(std::string_view path) {
    std::vector<std::string> used;
    const auto text = Resources::Read(FileOf(path));
    pugi::xml_document document;
    if (!text || !document.load_buffer(text->data(), text->size())) return used;
    for (const pugi::xpath_node& use : document.select_nodes("//use")) {
        used.emplace_back(use.node().attribute("layout").value());
    }
    return used;
}
