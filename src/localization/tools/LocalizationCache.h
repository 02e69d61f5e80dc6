#pragma once

#include "engine/core/Type.h"

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

/// The texts of any language, not just of the one on screen, so that tools can compare them. If a key occurs
/// several times, the first text is used.
class LocalizationCache {
public:
    void Load(const std::vector<std::string>& tables, std::string_view locale = "en");

    /// The text with each "{N}" replaced by the next token, or the key if there is no such text.
    std::string GetLocalization(const std::string& key, const std::vector<Any>& tokens = {}) const;

private:
    std::unordered_map<std::string, std::string> allTexts;
};
