/*
 * Keeps the tree of objects consistent while they are created, moved, switched and destroyed. An
 * object is listed in its parent's children or, without a parent, in its scene's roots, and
 * Relocate moves it between these lists. After a move, its placement and active state are updated,
 * while a TreeChange collects the hooks to call. Destruction marks the whole subtree, deactivates
 * and detaches it, ends its components and then hands it to the Graveyard.
 */
#include "engine/core/SceneObject.h"

#include "engine/core/Frame.h"
#include "engine/core/Graveyard.h"
#include "engine/core/Scenes.h"
#include "engine/core/TreeChange.h"
#include "engine/core/TreeCopy.h"

#include <algorithm>

namespace {

std::vector<std::string> layerNames = {"Default"};

} // namespace

// A layer's number is its index in the list, and an unknown name is added: the first new one gets
// 1. If the list is full, the result is 0, the default layer.
int LayerNumber(std::string_view name) {
    const auto found = std::find(layerNames.begin(), layerNames.end(), name);
    if (found != layerNames.end()) return static_cast<int>(found - layerNames.begin());
    constexpr std::size_t MaxLayers = 32; // each is a bit of a camera's mask
    if (layerNames.size() == MaxLayers) {
        Log::Error("Can't add layer {}: there are {} already", name, MaxLayers);
        return 0;
    }
    layerNames.emplace_back(name);
    return static_cast<int>(layerNames.size()) - 1;
}

SceneObject::SceneObject(std::string name)
    : name(std::move(name)) {}

// Deletes the whole subtree, since each child does the same. No hooks are called from here, so End
// has to come first.
SceneObject::~SceneObject() {
    for (Component* component : components) delete component;
    for (SceneObject* child : children) delete child;
}

// The transform is added at once, because SetParent uses it without a check. The object has no
// parent or scene yet, so only the returned pointer leads to it.
SceneObject* SceneObject::CreateDetached(std::string name, bool hasRect) {
    auto* object = new SceneObject(std::move(name));
    object->AddComponent(hasRect ? *TypeOf<RectTransform>().AsClass() : *TypeOf<Transform>().AsClass());
    return object;
}

SceneObject* SceneObject::Create(std::string name, SceneObject* parent) {
    SceneObject* object = CreateDetached(std::move(name), parent && parent->rectTransform);
    object->SetParent(parent, false);
    return object;
}

SceneObject* SceneObject::CreateRect(std::string name, SceneObject* parent) {
    SceneObject* object = CreateDetached(std::move(name), true);
    object->SetParent(parent, false);
    return object;
}

// Returns null for an object that has neither a parent nor a scene.
std::vector<SceneObject*>* SceneObject::GetSiblings() const {
    if (parent) return &parent->children;
    return scene ? &scene->roots : nullptr;
}

// The object must leave its old list while parent and scene still tell which one that is, and can
// join the new one only after both are set. With null for both, it ends up in no list.
void SceneObject::Relocate(SceneObject* newParent, Scene* newScene) {
    if (auto* siblings = GetSiblings()) std::erase(*siblings, this);
    parent = newParent;
    SetScene(newScene);
    if (auto* siblings = GetSiblings()) siblings->push_back(this);
}

// Stopping early relies on a rule: everything below an object is in the same scene as the object.
void SceneObject::SetScene(Scene* to) {
    if (scene == to) return;
    scene = to;
    for (SceneObject* child : children) child->SetScene(to);
}

void SceneObject::SetParent(SceneObject* to, bool keepWorldPlace) {
    if (isDestroying) return;
    if (to && (to == this || to->IsBelow(this))) {
        Log::Error("{} can't be moved below itself", GetPath());
        return;
    }
    if (to && to->isDestroying) {
        Log::Error("{} can't be moved below a destroyed object", GetPath());
        const bool isNew = !GetSiblings(); // it has neither a parent nor a scene yet
        if (isNew) DestroyNow();           // nobody else would free it
        return;
    }
    TreeChange change;
    // Must be taken before the move, while the old parent still determines it.
    const Affine place = transform->GetWorldMatrix();
    const SceneObject* from = parent;
    if (to) {
        Relocate(to, to->scene);
    } else {
        // It becomes a root. A new object doesn't belong to a scene yet.
        Relocate(nullptr, scene ? scene : &Scenes::GetActive());
    }
    // The anchors refer to the new parent's rectangle. Applying them sets the position, so the old
    // place in the world can be restored only afterwards.
    if (rectTransform) rectTransform->ApplyAnchors();
    if (keepWorldPlace) transform->SetWorldMatrix(place);
    transform->MarkMoved();
    RefreshActive();
    change.NotifyTree(*this, ComponentHooks::ParentChanged);
    if (from && from != to) change.Notify(*from, ComponentHooks::ChildrenChanged);
    if (to) change.Notify(*to, ComponentHooks::ChildrenChanged);
}

void SceneObject::MoveToScene(Scene& to) {
    // Only a root can change its scene by itself; other objects share that of their parent.
    if (parent || scene == &to || isDestroying) return;
    TreeChange change;
    Relocate(nullptr, &to);
    RefreshActive();
    change.NotifyTree(*this, ComponentHooks::ParentChanged);
}

int SceneObject::GetSiblingIndex() const {
    const auto* siblings = GetSiblings();
    if (!siblings) return 0;
    return static_cast<int>(std::find(siblings->begin(), siblings->end(), this) - siblings->begin());
}

void SceneObject::SetSiblingIndex(int index) {
    auto* siblings = GetSiblings();
    if (!siblings || isDestroying) return;
    const int from = GetSiblingIndex();
    // Among 3 siblings, index 7 becomes 2. The list contains at least this object, so the upper
    // limit is never negative.
    const int to = std::clamp(index, 0, static_cast<int>(siblings->size()) - 1);
    if (from == to) return;
    siblings->erase(siblings->begin() + from);
    // The index counts without the object itself. Moving A to 2 in A, B, C first leaves B, C, and
    // then gives B, C, A.
    siblings->insert(siblings->begin() + to, this);
    TreeChange change;
    change.NotifyTree(*this, ComponentHooks::ParentChanged);
    if (parent) change.Notify(*parent, ComponentHooks::ChildrenChanged);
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
        // Siblings may have the same name. If the rest of the path isn't below this one, the next
        // is tried.
        if (SceneObject* found = child->Find(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

void SceneObject::SetActive(bool value) {
    if (active == value) return;
    active = value;
    RefreshActive();
}

void SceneObject::RefreshActive() {
    const bool isParentActive = !parent || parent->activeInTree;
    const bool shouldBeActive = active && !isDestroying && scene && isParentActive;
    // If nothing changes here, nothing changes below, so the children needn't be visited.
    if (activeInTree == shouldBeActive) return;
    activeInTree = shouldBeActive;
    TreeChange change; // calls the hooks only when everything below is updated, too
    change.Notify(*this, ComponentHooks::Switched);
    for (SceneObject* child : children) child->RefreshActive();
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
    // A component added while its object is being destroyed counts as being destroyed, too.
    component->isDestroying = isDestroying;
    components.push_back(component);
    if (auto* place = dynamic_cast<Transform*>(component)) {
        transform = place;
        rectTransform = dynamic_cast<RectTransform*>(component);
    }
}

Component* SceneObject::AddComponent(const ClassType& type) {
    Object* created = type.createObject ? type.createObject() : nullptr;
    auto* component = dynamic_cast<Component*>(created);
    // This covers both a type that can't create objects and one whose objects aren't components.
    if (!component) {
        delete created;
        throw std::invalid_argument("can't create component " + type.name);
    }
    Attach(component, type);
    component->Refresh();
    return component;
}

// Visits an object before its children. The first visitor that returns true ends the whole walk,
// and the result tells whether one did. Without withInactive, an inactive object hides everything
// below it.
bool SceneObject::Walk(bool withInactive, const std::function<bool(SceneObject&)>& visitor) const {
    if (!withInactive && !activeInTree) return false;
    if (visitor(const_cast<SceneObject&>(*this))) return true;
    const auto below = children; // the visitor may change them
    return std::any_of(below.begin(), below.end(),
                       [&](const SceneObject* child) { return child->Walk(withInactive, visitor); });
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

// The marks come first, so that hooks can't move these objects or destroy them again.
// RefreshActive then switches the subtree off while it is still in its place. The parent is
// remembered before Relocate clears it, and is notified last.
void SceneObject::DestroyNow() {
    if (isDestroying) return;
    MarkDestroying();
    RefreshActive();
    if (IsDestroyed()) return; // a hook has destroyed it together with an object above
    const SceneObject* from = parent;
    Relocate(nullptr, nullptr);
    End();
    Graveyard::Bury(this);
    if (from) TreeChange().Notify(*from, ComponentHooks::ChildrenChanged);
}

void SceneObject::DestroyNow(Component* component) {
    if (!component || component->isDestroying) return;
    SceneObject& object = *component->object;
    if (component == object.transform) {
        Log::Error("The transform of {} can't be destroyed", object.GetPath());
        return;
    }
    // The component ends while it is still in the object's list; only then is it removed and
    // buried.
    component->End();
    if (object.isDestroying) return; // a hook has destroyed the object, which frees its components itself
    std::erase(object.components, component);
    Graveyard::Bury(component);
}

void SceneObject::DestroyChildren() {
    // A copy, since each child removes itself from the list.
    for (SceneObject* child : std::vector(children)) child->DestroyNow();
}

// Marks everything below as well before any hook runs, so no part of the subtree still appears to
// be alive.
void SceneObject::MarkDestroying() {
    isDestroying = true;
    for (Component* component : components) component->isDestroying = true;
    for (SceneObject* child : children) child->MarkDestroying();
}

// An object's components end before those of its children, and its own life ends last.
void SceneObject::End() {
    // By index, since the last hooks may still add components.
    for (std::size_t i = 0; i < components.size(); ++i) components[i]->End();
    for (SceneObject* child : children) child->End();
    EndLife();
}
