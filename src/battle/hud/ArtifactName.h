#pragma once

#include <string>

/// The name of an artifact's sprite, such as "bird_lv3", split into its class and level. Also describes what
/// the artifact does.
struct ArtifactName {
    explicit ArtifactName(const std::string& sprite);

    /// Returns for how many turns a creature has the artifact's class: 1, 2, 4 and so on.
    int GetTurns() const { return level > 0 ? 1 << (level - 1) : 0; }
    // Texts in the player's language
    std::string GetEffectText() const;
    /// Returns what the next tap does, for the hint while the player aims the artifact.
    std::string GetAimHint() const;

    std::string kind; ///< the class in lower case, such as "bird"
    int level = 0;

private:
    std::string GetClassName() const;
};
