#pragma once

#include "engine/core/Component.h"

#include <string>

class SpriteRenderer;
class WorldText;

/// Shows a curse on a fighter: its icon and the turns that are left.
class CurseBadge : public Component {
public:
    /// `name` is an artifact's sprite name. If there's no such artifact, the badge is hidden.
    void Show(const std::string& name, int turns);
    void SetTurns(int turns);

    /// Returns the name of the shown curse, such as "beast_lv1", or an empty string. Unlike the icon, it
    /// differs between all curses.
    const std::string& GetName() const { return curse; }

private:
    friend Reflection;

    Ref<SpriteRenderer> classImage;
    Ref<WorldText> turnText;
    std::string curse;
};
