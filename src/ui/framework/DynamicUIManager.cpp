/*
 * Changes object trees as the remote configuration says: switches objects and components on or
 * off, removes them, adds components, sets their fields and calls their methods. The hook at the
 * end subscribes Process to UI changes and scene loads. Process picks the patches whose root has
 * the object's name and has a Patcher apply each, at once or some frames later. Fields and methods
 * must be marked open to be used, and Patcher::Find turns away paths that reach an object for
 * which IsAboutMoney is true.
 */
#include "ui/framework/DynamicUIManager.h"

#include "engine/core/Later.h"
#include "engine/core/Scenes.h"
#include "engine/data/JsonArgument.h"
#include "engine/data/Letters.h"
#include "engine/ui/LayoutRebuild.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/BaseLayerView.h"
#include "ui/framework/IMoneyQuestion.h"
#include "ui/framework/PatchPaths.h"
#include "ui/framework/UIManager.h"

#include <algorithm>

namespace {

// Inherited members count too, since Set and Call also reach those of base classes.
bool HasOpenMember(const ClassType& type) {
    return std::ranges::any_of(type.fields, &Field::isOpen) ||
           std::ranges::any_of(type.methods, &Method::isOpen) ||
           std::ranges::any_of(type.bases,
                               [](const ClassType::Base& base) { return HasOpenMember(*base.type); });
}

/// Whether the object belongs to a view that asks about money, or could cover or hide one: toasts, tooltips,
/// the layers themselves, and any object that contains them.
bool IsAboutMoney(const SceneObject& object) {
    const auto* layer = object.GetComponentInParents<BaseLayerView>();
    const auto* view = object.GetComponentInParents<BaseUIView>();
    // This compares positions in the enumeration, so reordering LayerType or adding a layer after
    // Sytem changes what can be patched.
    if (layer && layer->GetLayerType() > LayerType::Sytem) return true;
    // The whole view is searched, not just this object: a plain label is off limits if a money
    // question is anywhere in its view.
    if (view) return view->GetObject()->GetComponentInChildren<IMoneyQuestion>(true);
    return object.GetComponentInParents<UIManager>() || object.GetComponentInChildren<UIManager>(true);
}

/// Applies one patch to one root object, in the order of the patch's members.
class Patcher {
public:
    Patcher(const ViewPatch& patch, SceneObject& root)
        : patch(patch)
        , root(root) {}

    void Apply() {
        // The order decides conflicts: a path in both enables and disables ends up inactive, and a
        // component that is added and also listed in disableComponents is configured first, then
        // disabled.
        ForEach(patch.enables, [](SceneObject& object) { object.SetActive(true); });
        ForEach(patch.disables, [](SceneObject& object) { object.SetActive(false); });
        ForEach(patch.deletes, [](SceneObject& object) { object.Destroy(); });
        for (const auto& [path, component] : patch.addComponents) {
            for (const auto& object : Find(path)) {
                if (object) Configure(*object, component, path);
            }
        }
        ForEach(patch.removeComponents, [](Component& found) { SceneObject::DestroyNow(&found); });
        ForEach(patch.enableComponents, [](Component& found) { found.SetEnabled(true); });
        ForEach(patch.disableComponents, [](Component& found) { found.SetEnabled(false); });
    }

private:
    std::vector<Ref<SceneObject>> Find(const std::string& path) const {
        auto objects = PatchPaths::FindChildAtPath(root, path);
        // One such object rejects the whole path, including its other matches. The empty result
        // makes the callers' loops do nothing.
        if (std::ranges::any_of(objects, [](const auto& object) { return IsAboutMoney(*object); })) {
            Log::Error("Not patched: \"{}\" in {} asks about money", path, patch.root);
            return {};
        }
        return objects;
    }

    void Refuse(const char* what, const std::string& path, const std::string& name) const {
        Log::Error("The configuration may not {} {} at \"{}\" in {}", what, name, path, patch.root);
    }

    void ForEach(const std::vector<std::string>& paths, void (*change)(SceneObject&)) const {
        // Each path is looked up only when its turn comes, so it sees the effects of the changes
        // before it.
        for (const std::string& path : paths) {
            for (const auto& object : Find(path)) {
                // A change to an earlier object may have destroyed this one.
                if (object) change(*object);
            }
        }
    }
    void ForEach(const OrderedMap<std::string, std::string>& typeNames, void (*change)(Component&)) const {
        for (const auto& [path, typeName] : typeNames) {
            // An unknown type name gives null here, and the entry is then skipped without a
            // message.
            const ClassType* type = ClassType::Find(typeName);
            for (const auto& object : Find(path)) {
                Component* found = type && object ? FindComponent(*object, *type) : nullptr;
                if (found) change(*found);
            }
        }
    }

    static Component* FindComponent(const SceneObject& object, const ClassType& type) {
        const auto& all = object.GetComponents();
        // Derived types match as well. If several components do, the first one is used and the
        // others stay as they are.
        const auto found = std::ranges::find_if(
            all, [&](const Component* component) { return component->GetType().Is(type); });
        return found == all.end() ? nullptr : *found;
    }

    void Configure(SceneObject& object, const ComponentPatch& wanted, const std::string& path) const {
        const ClassType* type = ClassType::Find(wanted.fullName);
        // Unknown names and types that aren't components are ignored without a message.
        if (!type || !type->Is(*TypeOf<Component>().AsClass())) return;
        // An existing component is reused. Process may meet the same object again, and would
        // otherwise add another component each time.
        Ref<Component> component = FindComponent(object, *type);
        if (!component) {
            // Only adding needs this check. On a component that is already there, Set and Call
            // check each member themselves.
            if (!HasOpenMember(*type)) return Refuse("add", path, wanted.fullName);
            component = object.AddComponent(*type);
        }
        // Values come before calls, so that the methods find the new fields and properties in
        // place.
        for (const auto& [name, value] : wanted.fields) Set(*component, "Field", name, value, path);
        for (const auto& [name, value] : wanted.properties) Set(*component, "Property", name, value, path);
        for (const auto& [name, arguments] : wanted.methods) Call(*component, name, arguments, path);
        LayoutRebuild::Mark(&object);
    }

    void Set(Component& component, const char* kind, const std::string& name, const Json& value,
             const std::string& path) const {
        // Fields and properties share this lookup, and IsProperty below tells them apart. `kind`
        // matters only for the message.
        const auto field = component.GetType().FindField(name);
        if (!field) return Log::Error("{} Not Found: {}", kind, name);
        if (!field->isOpen) return Refuse("set", path, name);
        const Any converted = MakeJsonArgument(*field->type, value);
        // A base class may have declared the field. `field.In` finds that base in the component, and
        // `field->In` finds the field in the base.
        void* const base = field.In(dynamic_cast<void*>(&component));
        if (field->IsProperty()) {
            field->set(base, converted.Data());
        } else {
            void* const member = field->In(base);
            field->type->copy(member, converted.Data());
        }
    }

    void Call(Component& component, const std::string& name, const std::vector<Json>& given,
              const std::string& path) const {
        const auto method = component.GetType().FindMethod(name);
        if (!method) return Log::Error("Method Not Found: {}", name);
        if (!method->isOpen) return Refuse("call", path, name);
        // The counts must be equal, as the loop below uses one index for both lists. Otherwise the
        // call is dropped without a message.
        if (given.size() != method->parameters.size()) return;
        std::vector<Any> arguments;
        for (std::size_t i = 0; i < given.size(); ++i)
            arguments.push_back(MakeJsonArgument(*method->parameters[i].type, given[i]));
        // This is the base class that declares the method, or the component itself.
        void* const base = method.In(dynamic_cast<void*>(&component));
        method->Invoke(base, arguments);
    }

    // Both are references, so a Patcher mustn't outlive the call of Apply that creates it.
    const ViewPatch& patch;
    SceneObject& root;
};

void Apply(const ViewPatch& patch, const Ref<SceneObject>& root) {
    // The object of a delayed patch may be gone by the time its frames have passed.
    if (!root) return;
    try {
        // After an exception, the changes already made stay, and Process goes on with its next
        // patch.
        Patcher(patch, *root).Apply();
    } catch (...) {
        Log::Exception("Can't apply the rest of a patch for " + patch.root);
    }
}

void OnSceneLoaded() {
    const auto& roots = Scenes::GetActive().GetRoots();
    // Patches may destroy roots or change the scene's list, so the loop runs over its own
    // references.
    const std::vector<Ref<SceneObject>> all(roots.begin(), roots.end());
    for (const auto& root : all) {
        if (root) DynamicUIManager::Process(*root);
    }
}

const Scenes::StartHook listen(Scenes::StartHook::BeforeFirstScene, [] {
    // Scenes::Start may be called several times, and runs this each time.
    static bool isListening = false;
    // Another subscription would apply the patches twice for each event.
    if (isListening) return;
    isListening = true;
    UIManager::onUIChanged.Add(
        [](BaseLayerView*, BaseUIView* view) { DynamicUIManager::Process(*view->GetObject()); });
    Scenes::onLoaded.Add([](const std::string&) { OnSceneLoaded(); });
});

} // namespace

void DynamicUIManager::Process(SceneObject& root) {
    const DynamicUiConfig& config = RemoteConfigRoot::Current().dynamicUi;
    if (!config.enable || config.views.empty()) return;
    // An instance named "Store(Clone)" is thus matched by patches for "Store".
    const std::string name = Letters::Replace(root.name, "(Clone)", "");
    std::vector<ViewPatch> patches; // copies, as applying one may change the configuration
    std::ranges::copy_if(config.views, std::back_inserter(patches),
                         [&](const ViewPatch& patch) { return patch.root == name; });
    for (const ViewPatch& patch : patches) {
        if (patch.delayFrames < 1) {
            Apply(patch, &root);
        } else {
            // The routine outlives `patches`, so it keeps its own copy of the patch, and a Ref
            // that lets Apply notice a destroyed object.
            Later::Call(Frames(patch.delayFrames), [patch, object = Ref(&root)] { Apply(patch, object); });
        }
    }
}
