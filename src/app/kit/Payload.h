#pragma once

#include "engine/core/Type.h"

#include <concepts>
#include <string>
#include <string_view>
#include <vector>

/// What travels as an Any, read as the type that the receiver waits for. Nothing reads as an empty T; so does
/// anything of another type, and the log names both types. A link brings texts: who waits for one takes the
/// first, and a record with `static T FromLink(const std::vector<std::string>& texts)` reads them.
template <class T>
T ReadPayload(const Any& payload, std::string_view receiver) {
    if (const T* own = payload.As<T>()) return *own;
    if constexpr (requires(std::vector<std::string> texts) { T::FromLink(texts); }) {
        if (const auto* texts = payload.As<std::vector<std::string>>()) return T::FromLink(*texts);
    }
    if constexpr (std::same_as<T, std::string>) {
        if (const auto* texts = payload.As<std::vector<std::string>>())
            return texts->empty() ? "" : texts->front();
    }
    if (!payload.IsNone())
        Log::Error("{} takes a {}, but was given a {}", receiver, TypeOf<T>().name, payload.GetType()->name);
    return T{};
}
