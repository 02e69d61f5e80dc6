#pragma once

#include "battle/presentation/background/MorvaleRuinParallax.h"

/// What is behind a battle: the ruin, which passes with the waves from light to light, or another backdrop.
/// The battle's set-up drives it.
class ParallaxGroup : public Component {
public:
    /// The ruin as the first wave sees it.
    void ForceShow(ParallaxType type, int waves);
    /// A backdrop by its layout, such as ViewNames::Battle::Arena. The first that was shown stays the only
    /// one.
    void ForceShowCustom(const std::string& layout);
    /// On to a wave in another light. Nothing happens in the same light, behind the last wave, or before
    /// another backdrop.
    void MoveTo(ParallaxType type, int wave, float duration, Ease ease, Callback<> onComplete = {});

private:
    MorvaleRuinParallax& Get(ParallaxType type) const { return *parallaxes[static_cast<std::size_t>(type)]; }
    void AddParallax(ParallaxType type);

    std::vector<Ref<MorvaleRuinParallax>> parallaxes; ///< by ParallaxType
    Ref<SceneObject> customBg;
    int totalWave = 0;
    ParallaxType showingParallaxType = ParallaxType::None;
};
