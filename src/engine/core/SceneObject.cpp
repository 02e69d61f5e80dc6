#include "engine/core/SceneObject.h"

#include "engine/core/Frame.h"
#include "engine/core/Graveyard.h"
#include "engine/core/Scenes.h"
#include "engine/core/TreeCopy.h"

#include <algorithm>

namespace {

std::vector<std::string> layerNames = {"Default"};

} // namespace

int LayerNumber(std::string_view name) {
    const auto found = std::find(layerNames.begin(), layerNames.end(), name);
    if (found != layerNames.end()) return static_cast<int>(found - layerNames.begin());
    if (layerNames.size() == 32) {
        Log::Error("No room for layer {}", name);
        return 0;
    }
    layerNames.emplace_back(name);
    return static_cast<int>(layerNames.size()) - 1;
}

SceneObject::SceneObject(std::string name)
    : name(std::move(name)) {}

SceneObject::~SceneObject() {
    for (Component* component : components) delete component;
    for (SceneObject* child : children) delete child;
}

SceneObject* SceneObject::CreateDetached(std::string name, bool hasRect) {
    auto* object = new SceneObject(std::move(name));
    object->AddComponent(hasRect ? *TypeOf<RectTransform>().AsClass() : *TypeOf<Transform>().AsClass());
    return object;
}

SceneObject* SceneObject::Create(std::string name, SceneObject* parent) {
    SceneObject* object = CreateDetached(std::move(name), false);
    object->SetParent(parent, false);
    return object;
}

SceneObject* SceneObject::CreateRect(std::string name, SceneObject* parent) {
    SceneObject* object = CreateDetached(std::move(name), true);
    object->SetParent(parent, false);
    return object;
}

void SceneObject::Detach() {
    if (parent) {
        std::erase(parent->children, this);
        parent->Tell(ComponentHooks::ChildrenChanged, &Component::OnChildrenChanged, "OnChildrenChanged",
                     false);
        parent = nullptr;
    } else if (scene) {
        std::erase(scene->roots, this);
    }
}

void SceneObject::SetScene(Scene* to) {
    if (scene == to) return;
    scene = to;
    for (SceneObject* child : children) child->SetScene(to);
}

void SceneObject::SetParent(SceneObject* to, bool keepWorldPlace) {
    if (IsDestroyed()) return;
    if (to && (to == this || to->IsBelow(this))) {
        Log::Error("{} can't be moved below itself", GetPath());
        return;
    }
    if (to && to->IsDestroyed()) {
        Log::Error("{} can't be moved below an object that is gone", GetPath());
        return;
    }
    const Affine place = transform->GetWorldMatrix();
    Detach();
    parent = to;
    if (to) {
        to->children.push_back(this);
        SetScene(to->scene);
    } else {
        Scene& active = scene ? *scene : Scenes::GetActive();
        active.roots.push_back(this);
        SetScene(&active);
    }
    if (rectTransform) rectTransform->Update();
    if (keepWorldPlace) transform->SetWorldMatrix(place);
    transform->MarkMoved();
    RefreshActive();
    Tell(ComponentHooks::ParentChanged, &Component::OnParentChanged, "OnParentChanged", true);
    if (to)
        to->Tell(ComponentHooks::ChildrenChanged, &Component::OnChildrenChanged, "OnChildrenChanged", false);
}

void SceneObject::MoveToScene(Scene& to) {
    if (parent || scene == &to) return;
    Detach();
    to.roots.push_back(this);
    SetScene(&to);
    RefreshActive();
}

int SceneObject::GetSiblingIndex() const {
    if (!parent && !scene) return 0;
    const auto& siblings = parent ? parent->children : scene->roots;
    return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
    if (!parent && !scene) return;
    auto& siblings = parent ? parent->children : scene->roots;
    const int from = GetSiblingIndex();
    const int to = std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
    if (from == to) return;
    siblings.erase(siblings.begin() + from);
    siblings.insert(siblings.begin() + to, this);
    Tell(ComponentHooks::ParentChanged, &Component::OnParentChanged, "OnParentChanged", true);
    if (parent) {
        parent->Tell(ComponentHooks::ChildrenChanged, &Component::OnChildrenChanged, "OnChildrenChanged", false);
    }
}

void SceneObject::SetAsLastSibling() {
    const auto& siblings = parent ? parent->children : scene->roots;
    SetSiblingIndex(static_cast<int>(siblings.size()) - 1);
}

bool SceneObject::IsBelow(const SceneObject* other) const {
    for (const SceneObject* above = parent; above; above = above->parent) {
        if (above == other) return true;
    }
    return false;
}

std::string SceneObject::GetPath() const {
    return parent ? parent->GetPath() + "/" + name : name;
}

SceneObject* SceneObject::Find(std::string_view path) const {
    const std::size_t slash = path.find('/');
    const std::string_view first = path.substr(0, slash);
    for (SceneObject* child : children) {
        if (child->name != first) continue;
        if (slash == std::string_view::npos) return child;
        if (SceneObject* found = child->Find(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

void SceneObject::SetActive(bool value) {
    if (active == value || IsDestroyed()) return;
    active = value;
    RefreshActive();
}

void SceneObject::RefreshActive() {
    const bool wanted = active && scene && (!parent || parent->activeInTree);
    if (wanted == activeInTree) return;

    // First the state of the whole tree, then the hooks: they may ask about, change or destroy any of it.
    std::vector<Component*> affected;
    const std::function<void(SceneObject&, bool)> mark = [&](SceneObject& object, bool isAboveActive) {
        const bool now = isAboveActive && object.active;
        if (object.activeInTree == now) return;
        object.activeInTree = now;
        affected.insert(affected.end(), object.components.begin(), object.components.end());
        for (SceneObject* child : object.children) mark(*child, now);
    };
    mark(*this, wanted);
    for (Component* component : affected) {
        component->Refresh();
        if (!component->object->activeInTree) component->StopRoutines();
    }
}

void SceneObject::SetLayer(int number, bool withChildren) {
    layer = number;
    if (!withChildren) return;
    for (SceneObject* child : children) child->SetLayer(number, true);
}

void SceneObject::Attach(Component* component, const ClassType& type) {
    component->object = this;
    component->type = &type;
    component->hooks = type.hooks;
    components.push_back(component);
    if (auto* place = dynamic_cast<Transform*>(component)) {
        transform = place;
        rectTransform = dynamic_cast<RectTransform*>(component);
    }
}

Component* SceneObject::AddComponent(const ClassType& type) {
    Object* made = type.createObject ? type.createObject() : nullptr;
    auto* component = dynamic_cast<Component*>(made);
    if (!component) {
        delete made;
        throw std::invalid_argument(type.name + " is no component that can be made");
    }
    Attach(component, type);
    component->Refresh();
    return component;
}

bool SceneObject::Walk(bool withInactive, const std::function<bool(SceneObject&)>& visitor) const {
    if (!withInactive && !activeInTree) return false;
    if (visitor(const_cast<SceneObject&>(*this))) return true;
    return std::any_of(children.begin(), children.end(),
                       [&](const SceneObject* child) { return child->Walk(withInactive, visitor); });
}

void SceneObject::Tell(unsigned hook, void (Component::*call)(), const char* what, bool withChildren) {
    // By index: a hook may add components or children.
    for (std::size_t i = 0; i < components.size(); ++i) {
        Component* component = components[i];
        if (component->Has(hook) && component->isCreated) component->Call(call, what);
    }
    if (!withChildren) return;
    for (std::size_t i = 0; i < children.size(); ++i) children[i]->Tell(hook, call, what, true);
}

SceneObject* SceneObject::Copy(SceneObject* below) const {
    SceneObject* copy = TreeCopy::Make(*this);
    copy->name += "(Clone)";
    if (below) copy->SetParent(below, false);
    return copy;
}

void SceneObject::Destroy() {
    Graveyard::DestroyAtEndOfFrame(this);
}

void SceneObject::DestroyNow() {
    if (IsDestroyed()) return;
    SetActive(false);
    if (IsDestroyed()) return; // by one of its own hooks
    Detach();
    SetScene(nullptr);
    End();
    Graveyard::Bury(this);
}

void SceneObject::DestroyNow(Component* component) {
    if (!component || component->IsDestroyed()) return;
    if (dynamic_cast<Transform*>(component)) {
        Log::Error("{} can't lose its place", component->object->GetPath());
        return;
    }
    component->End();
    std::erase(component->object->components, component);
    Graveyard::Bury(component);
}

void SceneObject::End() {
    const auto own = components;
    for (Component* component : own) component->End();
    const auto below = children;
    for (SceneObject* child : below) child->End();
    EndLife();
}
