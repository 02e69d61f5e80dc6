/*
 * Builds the canvas object for a path from the looks that FighterLooks finds. The root is named
 * after the ID, and its child "figure" carries the scale, the skeleton and, for creatures, the
 * controllers.
 */
#include "ui/figures/FighterUIProvider.h"

#include "engine/core/SceneObject.h"
#include "engine/ui/SkeletonGraphic.h"
#include "mixer/AutoBlendAnimController.h"
#include "mixer/MysticIdController.h"
#include "ui/figures/FighterLooks.h"

namespace {

constexpr float Scale = 64;

// Anchors and pivot both sit at the bottom centre with no offset, so the object's origin rests on
// the middle of its parent's lower edge and scaling grows it upwards from there.
void PutOnGround(SceneObject* object) {
    RectTransform* rect = object->GetRectTransform();
    rect->SetAnchors({0.5f, 0}, {0.5f, 0});
    rect->SetPivot({0.5f, 0});
    rect->SetSize({1, 1});
    rect->SetAnchoredPosition({});
}

} // namespace

SceneObject* FighterUIProvider::Provide(const std::string& path) const {
    const FighterLooks looks = FighterLooks::FromPath(path);
    constexpr bool hasRect = true;
    SceneObject* root = SceneObject::CreateDetached("ui_" + looks.id, hasRect);
    PutOnGround(root);
    SceneObject* figure = SceneObject::CreateRect("figure", root);
    PutOnGround(figure);
    if (!looks.asset) return root; // without a skeleton: this fighter can't be shown

    figure->GetTransform()->SetLocalScale({Scale, Scale});
    auto* graphic = figure->AddComponent<SkeletonGraphic>();
    graphic->asset = looks.asset;
    graphic->animation = looks.isChimera ? "action/idle" : "action/idle/normal";
    graphic->Initialize();
    // Chimeras have no combo, so the lookups below apply to creatures alone.
    if (looks.isChimera) return root;
    figure->AddComponent<AutoBlendAnimController>();
    // Both hyphens must be there: "x-mystic-y" matches, "mystic-y" doesn't.
    const bool isMystic = looks.combo.At("body").find("-mystic-") != std::string::npos;
    if (isMystic)
        figure->AddComponent<MysticIdController>()->Init(looks.combo.At("body-class"),
                                                         Vexo2dBuilder::PadId(looks.id));
    return root;
}
