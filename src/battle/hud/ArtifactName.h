#pragma once

#include <string>

/// What an artifact is, told by its sprite: "bird_lv3".
struct ArtifactName {
    explicit ArtifactName(const std::string& sprite);

    /// How long it turns a creature into one of its class: 1, 2, 4 turns and so on.
    int GetTurns() const { return level > 0 ? 1 << (level - 1) : 0; }
    // In the player's language
    std::string GetEffectText() const;
    /// The same for who holds it in his hand: what his next tap does.
    std::string GetAimHint() const;

    std::string kind; ///< "bird"
    int level = 0;

private:
    std::string GetClassName() const;
};
