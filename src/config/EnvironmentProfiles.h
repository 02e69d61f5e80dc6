#pragma once

#include <array>
#include <string>

/// The environment that a developer has chosen. It is saved for the next runs.
namespace EnvironmentProfiles {

inline constexpr const char* ProfileKey = "remote_config_profile";
inline constexpr std::array Names = {"production", "dev"};

void Save(const std::string& profile);
std::string Load(const std::string& otherwise);
void Clear();

} // namespace EnvironmentProfiles
