/*
 * Tracks the life of objects and turns type names into text for error messages. An object shares a
 * small flag with its handles; EndLife clears the flag, and the flag outlives the object for as
 * long as a handle needs it.
 */
#include "engine/core/Object.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>
#include <string_view>

static std::string Demangle(const std::type_info& type) {
    int status = 0;
    // The demangler allocates the name with malloc, so it has to be released with free.
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), &std::free);
    return status == 0 ? name.get() : type.name();
}

std::string ReadableName(const std::type_info& type) {
    std::string name = Demangle(type);
    // Strings are replaced before lists, since the full name of a string has an allocator argument
    // of its own, which the search for the end of a list item would hit.
    static const std::string stringName = Demangle(typeid(std::string));
    for (auto at = name.find(stringName); at != name.npos; at = name.find(stringName))
        name.replace(at, stringName.size(), "text");
    // Replaces "std::vector<X, std::allocator<X> >" with "list of X", starting with the innermost list.
    constexpr std::string_view listStart = "std::vector<";
    constexpr std::string_view allocatorStart = ", std::allocator<";
    for (auto at = name.rfind(listStart); at != name.npos; at = name.rfind(listStart)) {
        const auto itemStart = at + listStart.size();
        const auto itemEnd = name.find(allocatorStart, itemStart);
        if (itemEnd == name.npos) break;
        const std::string item = name.substr(itemStart, itemEnd - itemStart);
        // The first '>' after the second X ends the allocator, and the next one ends the list. X itself is
        // skipped, since it may contain a '>', too.
        const auto secondItemEnd = itemEnd + allocatorStart.size() + item.size();
        const auto allocatorEnd = name.find('>', secondItemEnd);
        const auto listEnd = name.find('>', allocatorEnd + 1);
        // For "std::vector<int, std::allocator<int> >", the item is "int" and the result "list of
        // int". A list of lists takes further rounds and becomes "list of list of int".
        name.replace(at, listEnd + 1 - at, "list of " + item);
    }
    return name;
}

NullRefError::NullRefError(const std::type_info& type)
    : std::logic_error("there is no " + ReadableName(type) + " here (never set, or destroyed)") {}

Object::~Object() {
    // Handles may remain after this, so the flag has to say that the object is gone before the
    // object gives up its own reference.
    EndLife();
    if (life) life->RemoveReference();
}

LifeHandle Object::GetLife() const {
    if (!life) {
        // The flag is only created when first asked for. Its count starts at 1 for the object
        // itself, and the returned handle adds its own.
        life = new AliveFlag;
        // A handle requested after EndLife must be dead from the start.
        life->alive = !isDestroyed;
    }
    return LifeHandle(life);
}

void Object::EndLife() {
    isDestroyed = true;
    if (life) life->alive = false;
}
