#include "engine/core/Object.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>
#include <string>

namespace {

std::string ReadableName(const char* type) {
    int status = 0;
    const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type, nullptr, nullptr, &status),
                                                           &std::free);
    return status == 0 ? name.get() : type;
}

} // namespace

NoneError::NoneError(const char* type)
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
