#pragma once

#include "engine/core/Type.h"

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

/// The texts of one language beside those on screen, so that tools can compare them. Of several texts of one
/// key the first stays.
class LocalizationCache {
public:
    void Load(const std::vector<std::string>& tables, std::string_view locale = "en");

    /// With its "{N}" replaced; the key when there is no text.
    std::string GetLocalization(const std::string& key, const std::vector<Any>& tokens = {}) const;

private:
    std::unordered_map<std::string, std::string> allTexts;
};
