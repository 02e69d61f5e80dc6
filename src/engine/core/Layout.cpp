/*
 * Caches layouts that were read successfully, and creates objects by copying a layout's inactive
 * original. On a miss, Get calls ReadLayout, which calls Get again for layouts used inside, so the
 * set of open paths reveals a cycle. A failed read isn't cached, and the next Get tries again.
 */
#include "engine/core/Layout.h"

#include "engine/core/LayoutReader.h"
#include "engine/core/Resources.h"
#include "engine/core/Scenes.h"

#include <map>
#include <set>

namespace {

std::map<std::string, std::shared_ptr<const Layout>, std::less<>>& Cache() {
    // Never destroyed, since object trees can only be destroyed while the rest of the engine exists.
    static auto& cache = *new std::map<std::string, std::shared_ptr<const Layout>, std::less<>>;
    return cache;
}

/// Layouts that are being read, to detect one that contains itself.
std::set<std::string, std::less<>> openPaths;

} // namespace

Layout::~Layout() {
    delete original;
}

std::shared_ptr<const Layout> Layout::Get(std::string_view path) {
    if (const auto known = Cache().find(path); known != Cache().end()) return known->second;
    const auto [open, isNew] = openPaths.emplace(path);
    if (!isNew) {
        Log::Error("{}.xml contains itself", path);
        return nullptr;
    }
    const auto layout = ReadLayout(path);
    // Reached after failed reads too, since ReadLayout turns exceptions into null. The iterator
    // stays valid, as nested reads only add and erase other paths.
    openPaths.erase(open);
    if (layout) Cache().emplace(path, layout);
    return layout;
}

bool Layout::Exists(std::string_view path) {
    return !Resources::Locate(std::string(path) + ".xml").empty();
}

SceneObject* Layout::Create(SceneObject* parent) const {
    SceneObject* created = original->Copy(nullptr);
    created->name = original->name;
    if (parent) created->SetParent(parent, false);
    return created;
}

void Layout::CreateScene() const {
    SceneObject* scene = Create(nullptr);
    // A separate list, since SetParent takes the roots away from the scene object.
    const std::vector<SceneObject*> roots = scene->GetChildren();
    for (SceneObject* root : roots) root->SetParent(nullptr, false);
    scene->DestroyNow();
}

std::vector<std::string> Layout::GetParts(std::string_view path) {
    std::vector<std::string> parts;
    std::set<std::string, std::less<>> seen;
    const std::function<void(const std::string&)> add = [&](const std::string& layout) {
        // Ends cycles and skips repeats. If A uses B and C, and B uses C, the result is C, B, A.
        if (!seen.insert(layout).second) return;
        for (const std::string& used : ListUsedLayouts(layout)) add(used);
        parts.push_back(layout);
    };
    add(std::string(path));
    return parts;
}

void Layout::Fetch(const std::string& path) {
    Get(path);
}
void Layout::ClearCache() {
    Cache().clear();
}
