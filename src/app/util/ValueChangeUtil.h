#pragma once

#include <type_traits>
#include <vector>

/// Brings stored values up to date and tells whether they were.
namespace ValueChangeUtil {

/// False when the stored value is the same already.
template <class T>
bool SetIfChanged(T& stored, const std::type_identity_t<T>& value) {
    if (stored == value) return false;
    stored = value;
    return true;
}

/// Gives a stored list the length that this version of the client expects. False when it had another.
template <class T>
bool CorrectArray(std::vector<T>& list, std::size_t length, const std::type_identity_t<T>& otherwise = {}) {
    if (list.size() == length) return true;
    list.resize(length, otherwise);
    return false;
}

} // namespace ValueChangeUtil
