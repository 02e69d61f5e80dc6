/*
 * Puts a creature's figure and a label with its id and level on screen. Both setters store the id
 * and the level before any text is derived from them, because a later change of genes rewrites the
 * label from these fields. The avatar listens for such changes only while it is enabled.
 */
#include "ui/creatures/FullVexoAvatar.h"

#include "config/TextKeys.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/creatures/GenesData.h"
#include "store/GameServerAPI.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"

#include <fmt/format.h>

REFLECT(FullVexoAvatar, Component) {
    FIELDS(rootRT, vexoAvatar, levelText);
}

void FullVexoAvatar::OnEnabled() {
    GameServerAPI::RegisterStateChangeEvent<GenesData>(this, &FullVexoAvatar::OnGenesChanged);
}
void FullVexoAvatar::OnDisabled() {
    GameServerAPI::UnregisterStateChangeEvent<GenesData>(this, &FullVexoAvatar::OnGenesChanged);
}

void FullVexoAvatar::ForceInfo(const std::string& id, int level) {
    ShowFigure(id);
    // Kept because ShowLevelText reads it when the genes change, so the label still has this level
    // then.
    knownLevel = level;
    levelText->SetText(
        fmt::format("#{}\n<color=green>{}</color>", id, LocText::Format(TextKeys::ShortLevel, {level})));
}

void FullVexoAvatar::SetInfo(const std::string& id, int) {
    ShowFigure(id);
    knownLevel = 1;
    // Virtual, so it comes last: an override can already rely on the new id and level.
    ShowLevelText();
}

void FullVexoAvatar::ShowFigure(const std::string& id) {
    vexoId = id;
    vexoAvatar->SetData(id, false);
}

void FullVexoAvatar::ShowLevelText() {
    levelText->SetText(LocText::Format(TextKeys::VexoIdAndLevel, {vexoId, knownLevel}));
}

void FullVexoAvatar::OnGenesChanged(const GenesPtr& old, const GenesPtr& now) {
    // Compares only this creature's genes, so news about others doesn't touch the label.
    if (!vexoId.empty() && old->GetVexoGenes(vexoId) != now->GetVexoGenes(vexoId)) ShowLevelText();
}
