/*
 * Passes tints and fades on to a list of graphics, skipping empty references. An alpha fade is a
 * colour fade restricted to the alpha channel, and each child gets its own tween.
 */
#include "ui/widgets/triggers/CombineGraphic.h"

#include "engine/animation/Tween.h"
#include "engine/core/Reflect.h"

REFLECT(CombineGraphic, Graphic) {
    FIELDS(children);
}

void CombineGraphic::SetShade(const Color& value) {
    Graphic::SetShade(value);
    for (const Ref<Graphic>& child : children) {
        if (child) child->SetShade(value);
    }
}

void CombineGraphic::CrossFadeAlpha(float alpha, float duration, bool ignoreTimeScale) {
    constexpr bool useAlpha = true;
    constexpr bool useRGB = false;
    // The colour's RGB part has no effect here, since useRGB is false.
    CrossFadeColor(Color().WithAlpha(alpha), duration, ignoreTimeScale, useAlpha, useRGB);
}

void CombineGraphic::CrossFadeColor(const Color& color, float duration, bool ignoreTimeScale, bool useAlpha,
                                    bool useRGB) {
    for (const Ref<Graphic>& child : children) {
        if (!child) continue;
        // A nested group is asked to fade its own children, because a tween on the group would
        // start them all from the group's shade.
        if (auto* group = dynamic_cast<CombineGraphic*>(child.Get())) {
            group->CrossFadeColor(color, duration, ignoreTimeScale, useAlpha, useRGB);
            continue;
        }
        Graphic* graphic = child;
        const auto getShade = [graphic] { return Color(graphic->GetShade()); };
        const auto setShade = [=](const Color& from, double share) {
            // The shade is read again at each step, so the channels that aren't faded keep changes
            // made meanwhile. From alpha 1 to 0, a share of 0.25 gives 0.75.
            const Color now = graphic->GetShade();
            const Color next = Lerp(from, color, static_cast<float>(share));
            const Color& rgb = useRGB ? next : now;
            const float alpha = useAlpha ? next.a : now.a;
            graphic->SetShade(rgb.WithAlpha(alpha));
        };
        Tween fade = Tween::Make(graphic, duration, getShade, setShade);
        if (ignoreTimeScale) fade.Unscaled();
    }
}
