#pragma once

#include "battle/presentation/background/MorvaleRuinParallax.h"

/// The background of a battle: either the ruin, whose time of day changes with the waves, or another
/// backdrop. It is controlled by the code that sets up the battle.
class ParallaxGroup : public Component {
public:
    /// Shows the ruin as it is in the first of `waves` waves.
    void ForceShow(ParallaxType type, int waves);
    /// Shows a backdrop by its layout, such as ViewNames::Battle::Arena. Only the first layout is loaded;
    /// later calls show that one again.
    void ForceShowCustom(const std::string& layout);
    /// Moves on to a wave with another time of day. Does nothing if the time of day is the same, if there's
    /// no such wave, or if another backdrop is shown.
    void MoveTo(ParallaxType type, int wave, float duration, Ease ease, Callback<> onComplete = {});

private:
    MorvaleRuinParallax& Get(ParallaxType type) const { return *parallaxes[static_cast<std::size_t>(type)]; }
    void AddParallax(ParallaxType type);

    std::vector<Ref<MorvaleRuinParallax>> parallaxes; ///< by ParallaxType
    Ref<SceneObject> customBg;
    int totalWave = 0;
    ParallaxType showingParallaxType = ParallaxType::None;
};
