#pragma once

#include "engine/core/Type.h"

#include <concepts>
#include <string>
#include <string_view>
#include <vector>

/// Converts an event's payload to a T. Returns an empty T if there's no payload, or if it has another type.
/// Another type is also logged as an error, which names the `receiver` that expected a T.
///
/// Deep links pass a list of strings as the payload. A std::string gets the first of them. A record must have
/// a function that converts them: `static T FromLink(const std::vector<std::string>& texts)`.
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
