/*
 * Keeps one active scene and a second one for kept objects, and replaces the active one in steps.
 * Load and LoadAsync only record a request in the shared State, where a newer one replaces it.
 * SceneLoader::Step then fetches the layouts one per call and finally calls Activate, which
 * destroys the old roots and creates the new objects. Start makes no request and activates its
 * scene directly, between the two groups of hooks.
 */
#include "engine/core/Scenes.h"

#include "engine/core/Frame.h"
#include "engine/core/Graveyard.h"
#include "engine/core/Layout.h"
#include "engine/core/SceneLoader.h"

#include <map>

namespace Scenes {

Event<const std::string&> onLoaded;

namespace {

struct State {
    std::unique_ptr<Scene> active = std::make_unique<Scene>("");
    Scene kept{"Kept"};
    std::map<std::string, std::function<void()>, std::less<>> built;
    std::vector<std::pair<StartHook::When, void (*)()>> hooks;

    /// The scene that is loaded next. A later load replaces it.
    std::string nextName;
    std::shared_ptr<SceneLoad> nextLoad;
    /// The layouts to read before the scene is created, one per frame.
    std::vector<std::string> layoutsToFetch;
    // Also the index of the next entry in layoutsToFetch, so LoadAsync resets it whenever it
    // replaces the list.
    std::size_t fetchedCount = 0;
};

// The state is created at the first call, so even a StartHook constructed before main can register
// itself.
State& Get() {
    static State state;
    return state;
}

std::string LayoutOf(std::string_view name) {
    return "scenes/" + std::string(name);
}

// Reads the list anew for each root, so objects that are added to the scene meanwhile are
// destroyed too. The loop relies on DestroyNow taking the root out of the list.
void DestroyRoots(Scene& scene) {
    while (!scene.GetRoots().empty()) scene.GetRoots().front()->DestroyNow();
}

void Activate(const std::string& name) {
    State& state = Get();
    const auto built = state.built.find(name);
    const bool isBuiltByCode = built != state.built.end();
    // Read before anything is destroyed, so the old scene can stay if there is no layout. A scene
    // built by code takes precedence over a layout of the same name.
    const auto layout = isBuiltByCode ? nullptr : Layout::Get(LayoutOf(name));
    if (!isBuiltByCode && !layout) {
        Log::Error("Can't load scene {}; keeping the current one", name);
        return;
    }
    DestroyRoots(*state.active);
    // New objects become roots of the active scene, so the new one must be in place before they
    // are created.
    state.active = std::make_unique<Scene>(name);
    try {
        if (layout) {
            layout->CreateScene();
        } else {
            built->second();
        }
    } catch (...) {
        Log::Exception("Can't create all of scene " + name);
    }
    Frame::RequestDrawing();
    onLoaded(name);
}

} // namespace

Scene& GetActive() {
    return *Get().active;
}
const std::string& GetActiveName() {
    return Get().active->GetName();
}

bool Exists(std::string_view name) {
    return Get().built.contains(name) || Layout::Exists(LayoutOf(name));
}

void Add(std::string name, std::function<void()> build) {
    if (build) {
        Get().built.insert_or_assign(std::move(name), std::move(build));
    } else {
        Get().built.erase(name);
    }
}

bool Load(const std::string& name) {
    if (!LoadAsync(name)) return false;
    Get().layoutsToFetch.clear(); // so that everything is read in one frame
    return true;
}

std::shared_ptr<SceneLoad> LoadAsync(const std::string& name) {
    if (!Exists(name)) return nullptr;
    State& state = Get();
    state.nextName = name;
    state.nextLoad = std::make_shared<SceneLoad>();
    state.fetchedCount = 0;
    const bool isBuiltByCode = state.built.contains(name);
    state.layoutsToFetch = isBuiltByCode ? std::vector<std::string>() : Layout::GetParts(LayoutOf(name));
    return state.nextLoad;
}

StartHook::StartHook(When when, void (*action)()) {
    Get().hooks.emplace_back(when, action);
}

void Start(const std::string& name) {
    const auto runHooks = [](StartHook::When wanted) {
        for (const auto& [when, action] : Get().hooks) {
            if (when == wanted) action();
        }
    };
    runHooks(StartHook::BeforeFirstScene);
    if (Exists(name)) {
        Activate(name);
    } else {
        Log::Error("Can't find scene {}", name);
    }
    runHooks(StartHook::AfterFirstScene);
}

void Keep(SceneObject* object) {
    if (object->GetParent()) {
        Log::Warning("Can't keep {}: only root objects outlive their scene", object->GetPath());
        return;
    }
    object->MoveToScene(Get().kept);
}

void Adopt(SceneObject* object) {
    object->SetParent(nullptr, false);
}

bool Walk(const std::function<bool(SceneObject&)>& visitor) {
    for (const Scene* scene : {Get().active.get(), &Get().kept}) {
        const auto roots = scene->GetRoots(); // the visitor may change them
        for (const SceneObject* root : roots) {
            if (root->Walk(false, visitor)) return true;
        }
    }
    return false;
}

SceneObject* Find(std::string_view path) {
    const std::size_t slash = path.find('/');
    const std::string_view first = path.substr(0, slash);
    SceneObject* found = nullptr;
    Walk([&](SceneObject& object) {
        if (object.name != first) return false;
        // For "HUD/Casting", `first` is "HUD", and "Casting" is searched below each active object
        // of that name until one has it.
        found = slash == std::string_view::npos ? &object : object.Find(path.substr(slash + 1));
        // SceneObject::Find also returns inactive objects. Dropping them lets the walk go on to
        // the next object named `first`.
        if (found && !found->IsActiveInTree()) found = nullptr;
        return found != nullptr; // ends the walk
    });
    return found;
}

} // namespace Scenes

void SceneLoader::Step() {
    auto& state = Scenes::Get();
    const std::shared_ptr<SceneLoad> load = state.nextLoad;
    if (!load) return;
    constexpr float progressWhenFetched = 0.9f; // the rest is the activation
    if (state.fetchedCount < state.layoutsToFetch.size()) {
        const std::string& path = state.layoutsToFetch[state.fetchedCount];
        ++state.fetchedCount;
        Layout::Fetch(path);
        const auto total = static_cast<float>(state.layoutsToFetch.size());
        // With three layouts, progress is 0.3, 0.6 and 0.9 after the first three calls; the fourth
        // can activate the scene.
        load->progress = progressWhenFetched * static_cast<float>(state.fetchedCount) / total;
        return;
    }
    load->progress = progressWhenFetched;
    if (!load->allowActivation) return;
    // Cleared before the activation, so a load that the new scene requests stays pending instead
    // of being dropped here. `load` still holds the object for the last updates.
    state.nextLoad.reset();
    Scenes::Activate(std::string(state.nextName)); // a copy, since the new scene may load another
    load->progress = 1;
    load->isDone = true;
}

void SceneLoader::Clear() {
    auto& state = Scenes::Get();
    state.nextLoad.reset();
    // Each call continues until its scene is empty. But while the kept objects are destroyed, they may create
    // others, which belong to the active scene.
    do {
        Scenes::DestroyRoots(*state.active);
        Scenes::DestroyRoots(state.kept);
    } while (!state.active->GetRoots().empty());
    state.active = std::make_unique<Scene>("");
}
