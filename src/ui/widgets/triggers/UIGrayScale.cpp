#include "ui/widgets/triggers/UIGrayScale.h"

#include "engine/animation/Tween.h"
#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/graphics/Material.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RawImage.h"

REFLECT(UIGrayScale, Component) {}

/// Other graphics, such as creatures, can't be drawn without their own materials.
static bool CanBeGrey(const Graphic* graphic) {
    return dynamic_cast<const Image*>(graphic) || dynamic_cast<const RawImage*>(graphic) ||
           dynamic_cast<const Label*>(graphic);
}

void UIGrayScale::OnEnabled() {
    grey = Material::Create("Custom/UI/Grayscale");
    constexpr bool withInactive = true;
    for (Graphic* graphic : GetComponentsInChildren<Graphic>(withInactive)) {
        if (!CanBeGrey(graphic)) continue;
        allRenderers.push_back({.graphic = graphic, .ownMaterial = graphic->GetMaterial()});
        graphic->SetMaterial(grey);
    }
    Tween::Value(this, 0.f, 1.f, 0.2f, &UIGrayScale::SetGrayScale).Ease(Ease::OutSine);
}

void UIGrayScale::OnDisabled() {
    Tween::StopAll(this);
    // Reset the material itself, too: another effect may have replaced it for now, and will restore it later.
    SetGrayScale(0);
    for (const GreyedGraphic& one : allRenderers) {
        if (one.graphic && one.graphic->GetMaterial() == grey) one.graphic->SetMaterial(one.ownMaterial);
    }
    allRenderers.clear();
}

void UIGrayScale::SetGrayScale(float value) {
    amount = value;
    if (!grey) return;
    grey->SetFloat("_GrayScaleEffectAmount", value);
    Frame::RequestDrawing();
}

void UIGrayScale::ForceGrayScale() {
    Tween::StopAll(this);
    SetGrayScale(1);
}
