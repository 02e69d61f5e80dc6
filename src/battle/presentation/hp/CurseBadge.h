#pragma once

#include "engine/core/Component.h"

#include <string>

class SpriteRenderer;
class WorldText;

/// A curse on a fighter: its picture and the turns that are left of it.
class CurseBadge : public Component {
public:
    /// Nothing is shown for a name that no artifact has.
    void Show(const std::string& name, int turns);
    void SetTurns(int turns);

    /// "beast_lv1", or empty. Several curses share a picture, so that doesn't tell them apart.
    const std::string& GetName() const { return curse; }

private:
    friend Reflection;

    Ref<SpriteRenderer> classImage;
    Ref<WorldText> turnText;
    std::string curse;
};
