#pragma once

#include <type_traits>
#include <vector>

/// Updates stored values and reports whether that was necessary.
namespace ValueChangeUtil {

/// Returns false if the value was already the same.
template <class T>
bool SetIfChanged(T& stored, const std::type_identity_t<T>& value) {
    if (stored == value) return false;
    stored = value;
    return true;
}

/// Resizes a stored list to the length that this version of the client expects. Returns true if the length
/// was already right.
template <class T>
bool CorrectArray(std::vector<T>& list, std::size_t length, const std::type_identity_t<T>& otherwise = {}) {
    if (list.size() == length) return true;
    list.resize(length, otherwise);
    return false;
}

} // namespace ValueChangeUtil
