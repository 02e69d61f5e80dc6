#include "engine/core/Object.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>
#include <string_view>

static std::string Demangle(const std::type_info& type) {
    int status = 0;
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), &std::free);
    return status == 0 ? name.get() : type.name();
}

std::string ReadableName(const std::type_info& type) {
    std::string name = Demangle(type);
    static const std::string text = Demangle(typeid(std::string));
    for (auto at = name.find(text); at != name.npos; at = name.find(text))
        name.replace(at, text.size(), "text");
    // Lists from the innermost to the outermost: each has its items' type, and then how they get their
    // memory.
    constexpr std::string_view list = "std::vector<", memory = ", std::allocator<";
    for (auto at = name.rfind(list); at != name.npos; at = name.rfind(list)) {
        const auto first = at + list.size(), end = name.find(memory, first);
        if (end == name.npos) break;
        const std::string item = name.substr(first, end - first);
        const auto inner = name.find('>', end + memory.size() + item.size()),
                   outer = name.find('>', inner + 1);
        name.replace(at, outer + 1 - at, "list of " + item);
    }
    return name;
}

NoneError::NoneError(const std::type_info& type)
    : std::logic_error("there is no " + ReadableName(type) + " here (never set, or destroyed)") {}

Object::~Object() {
    EndLife();
    if (life) life->Drop();
}

LifeHandle Object::GetLife() const {
    if (!life) {
        life = new Life;
        life->alive = !ended;
    }
    return LifeHandle(life);
}

void Object::EndLife() {
    ended = true;
    if (life) life->alive = false;
}
