#include "engine/core/Object.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

std::string ReadableName(const std::type_info& type) {
    int status = 0;
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), &std::free);
    return status == 0 ? name.get() : type.name();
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
