/*
 * Holds one ruin for each time of day and cross-fades between them as the waves go by, or shows a
 * custom backdrop instead. ForceShow creates the ruins, so it has to come before MoveTo. The ruins
 * stay active, and their alpha decides which one is seen.
 */
#include "battle/presentation/background/ParallaxGroup.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "ui/framework/UIHelper.h"

#include <utility>

REFLECT(ParallaxGroup, Component) {}

// In the order of the enum's values, because Get uses the type as an index into `parallaxes`:
// Night is 1.
static constexpr ParallaxType Lights[] = {ParallaxType::Day, ParallaxType::Night, ParallaxType::BloodMoon};

void ParallaxGroup::ForceShow(ParallaxType type, int waves) {
    // Set before AddParallax, which passes it to Init for the layers' width.
    totalWave = waves;
    showingParallaxType = type;
    CommonExtensions::SetActive(customBg, false);
    if (parallaxes.empty()) {
        for (const auto one : Lights) AddParallax(one);
    }
    for (const auto& parallax : parallaxes) {
        const bool isShown = parallax == &Get(type);
        parallax->GetObject()->SetActive(true);
        parallax->SetAlpha(isShown ? 1 : 0);
        if (isShown) parallax->FillSprites({});
    }
}

void ParallaxGroup::AddParallax(ParallaxType type) {
    const std::string name(NameOf(type));
    auto* parallax = UIHelper::New<MorvaleRuinParallax>("Battle/Parallax/" + name, GetObject());
    parallax->GetObject()->name = name;
    parallax->Init(type, totalWave, 0.5f);
    parallaxes.emplace_back(parallax);
}

void ParallaxGroup::ForceShowCustom(const std::string& layout) {
    if (!customBg) customBg = UIHelper::New(layout, GetObject());
    CommonExtensions::SetActive(customBg, true);
}

void ParallaxGroup::MoveTo(ParallaxType type, int wave, float duration, Ease ease, Callback<> onComplete) {
    // Waves count from 0, so with a totalWave of 3 the last valid one is 2.
    if (CommonExtensions::IsActive(customBg) || wave >= totalWave || type == showingParallaxType) return;
    const auto moveAll = [=, this] {
        const ParallaxType typeBefore = std::exchange(showingParallaxType, type);
        for (const ParallaxType one : Lights) {
            MorvaleRuinParallax& parallax = Get(one);
            const bool isShown = one == type;
            parallax.SetSortingOrder(isShown ? 1 : 0);
            // The third ruin moves along unseen, so that it's in the right place when it's shown.
            const bool isVisible = isShown || one == typeBefore;
            parallax.MoveTo(isShown, static_cast<float>(wave), duration, ease,
                            isVisible ? onComplete : Callback<>());
        }
    };
    // `showingParallaxType` changes only once FillSprites calls back. If it doesn't, because
    // sprites are missing, the same MoveTo can be tried again.
    Get(type).FillSprites({this, moveAll});
}
