/*
 * Shows a team's artifact by looking up its sprite by name, and fills an optional tip with its
 * level and effect. SetArtifact always closes the tip, and OnSwitchTip toggles it once a name is
 * set.
 */
#include "battle/hud/IngameArtifactIcon.h"

#include "app/util/CommonExtensions.h"
#include "battle/hud/ArtifactName.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

REFLECT(IngameArtifactIcon, Component) {
    FIELDS(artifactIcon, artifactText);
    OPTIONAL(tip, tipText);
    METHODS(OnSwitchTip);
}

void IngameArtifactIcon::SetArtifact(const std::string& name, bool isAvailable) {
    spriteName = name;
    CommonExtensions::SetActive(tip, false);
    const auto sprite = UIHelper::Assets().artifacts->GetSprite(name);
    // Without a sprite of this name, the image is switched off and the counter is emptied, and the
    // tip keeps its earlier text.
    artifactIcon->SetEnabled(sprite != nullptr);
    if (!sprite) return artifactText->SetText("");
    artifactText->SetText(isAvailable ? "0/1" : "1/1");
    artifactIcon->SetSprite(sprite);
    // A used artifact is drawn at half brightness but stays opaque.
    const float brightness = isAvailable ? 1 : 0.5f;
    artifactIcon->SetColor({brightness, brightness, brightness, 1});
    const ArtifactName artifact(name);
    const std::string level = LocText::Format("locid.battle.level", {artifact.level});
    CommonExtensions::SetText(tipText, "<color=accent><size=80%>" + level + "</size></color>\n" +
                                           artifact.GetEffectText());
}

void IngameArtifactIcon::OnSwitchTip() {
    // Layouts may leave out the tip, and before SetArtifact there is nothing to describe.
    if (tip && !spriteName.empty()) tip->SetActive(!tip->IsActive());
}
