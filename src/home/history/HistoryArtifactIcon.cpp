/*
 * Turns an artifact's name and whether it was used into a picture and a count, and draws a used
 * artifact at half brightness.
 */
#include "home/history/HistoryArtifactIcon.h"

#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

REFLECT(HistoryArtifactIcon, Component) {
    FIELDS(artifactIcon, artifactText);
}

void HistoryArtifactIcon::SetArtifact(const std::string& name, bool isUsed) {
    // Stored before the picture is looked up, so GetSpriteName returns the name even if the icon
    // is hidden.
    spriteName = name;
    const auto sprite = name.empty() ? nullptr : UIHelper::Assets().artifacts->GetSprite(name);
    GetObject()->SetActive(sprite != nullptr);
    if (!sprite) return;
    artifactIcon->SetSprite(sprite);
    artifactIcon->SetColor(isUsed ? Color{1, 1, 1, 1} : Color{0.5f, 0.5f, 0.5f, 1});
    artifactText->SetText(isUsed ? "0/1" : "1/1"); // the uses that were left
}
