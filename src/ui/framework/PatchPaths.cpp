#include "ui/framework/PatchPaths.h"

#include "engine/core/Scenes.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"
#include "engine/data/Regex.h"

#include <set>

namespace {

using Objects = std::vector<Ref<SceneObject>>;

bool Matches(std::string_view name, std::string_view pattern) {
    const bool hasAnyStart = pattern.starts_with('%');
    if (hasAnyStart) pattern.remove_prefix(1);
    const bool hasAnyEnd = pattern.ends_with('%');
    if (hasAnyEnd) pattern.remove_suffix(1);
    if (hasAnyStart && hasAnyEnd) return name.find(pattern) != name.npos;
    if (hasAnyStart) return name.ends_with(pattern);
    return hasAnyEnd ? name.starts_with(pattern) : name == pattern;
}

/// Finds the objects for one part of a path, such as "Item#1".
Objects FindSegment(const std::vector<SceneObject*>& candidates, std::string_view segment) {
    const std::size_t hash = segment.find('#'); // before an index: "Item#1" is the second "Item"
    Objects found;
    for (SceneObject* candidate : candidates) {
        if (Matches(candidate->name, segment.substr(0, hash))) found.push_back(candidate);
    }
    if (hash == segment.npos || found.empty()) return found;
    const std::string_view rest = segment.substr(hash + 1);
    const std::string_view number = Letters::Trim(rest.substr(0, rest.find('#')));
    const int index = NumberText::Parse<int>(number).value_or(0);
    if (index < 0) return found;
    return Objects{found.at(static_cast<std::size_t>(index))}; // throws if there are fewer objects
}

/// Finds the objects at a path that starts with one of the candidates, such as "Panel/Item#1".
Objects FindPath(const std::vector<SceneObject*>& candidates, std::string_view path) {
    const std::size_t slash = path.find('/');
    const Objects matches = FindSegment(candidates, path.substr(0, slash));
    const bool isLastSegment = slash == path.npos;
    if (isLastSegment) return matches;
    const std::string_view rest = path.substr(slash + 1);
    Objects found;
    for (const auto& parent : matches) {
        for (const auto& object : FindPath(parent->GetChildren(), rest)) found.push_back(object);
    }
    return found;
}

Objects FindGlobal(std::string_view path) {
    SceneObject* found = Scenes::Find(path);
    return found ? Objects{found} : Objects();
}

void CollectLeafPaths(const SceneObject& object, const std::string& prefix, std::vector<std::string>& paths) {
    const std::string path = prefix.empty() ? object.name : prefix + "/" + object.name;
    if (object.GetChildren().empty()) paths.push_back(path);
    for (const SceneObject* child : object.GetChildren()) CollectLeafPaths(*child, path, paths);
}

Objects FindByRegex(const SceneObject& parent, std::string_view pattern) {
    const Regex regex(pattern);
    if (!regex.Error().empty()) throw std::invalid_argument(regex.Error());
    std::vector<std::string> paths;
    CollectLeafPaths(parent, "", paths);
    std::set<std::string> seen;
    Objects found;
    for (const std::string& path : paths) {
        for (const Regex::Match& match : regex.FindAll(path)) {
            const bool isNew = seen.emplace(match.Text()).second;
            if (!isNew) continue;
            // The match may be only a part of the path. Like a path after "!", it's searched in the whole
            // scene, so patches can also reach objects outside `parent`.
            for (const auto& object : FindGlobal(match.Text())) found.push_back(object);
        }
    }
    return found;
}

} // namespace

std::vector<Ref<SceneObject>> PatchPaths::FindChildAtPath(SceneObject& parent, std::string_view path) {
    constexpr std::string_view regex = "regex-";
    if (path.starts_with(regex)) return FindByRegex(parent, path.substr(regex.size()));
    if (path.starts_with('!')) return FindGlobal(path.substr(1));
    if (path.starts_with('/')) return FindPath(Scenes::GetActive().GetRoots(), path.substr(1));
    return path.empty() ? Objects{&parent} : FindPath(parent.GetChildren(), path);
}
