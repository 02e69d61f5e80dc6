/*
 * Turns the type into a chimera id, from which the texts and the figure follow. The id is kept, so
 * that OnEnabled can start ShowFigure again when the view becomes active; before the first
 * chimera, it's empty and nothing is loaded.
 */
#include "modes/adventure/PvEChimeraDetailView.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "localization/LocalizedText.h"
#include "models/creatures/ChimeraData.h"
#include "models/creatures/FighterIdUtil.h"
#include "ui/figures/DynamicVexoFigure.h"
#include "ui/loading/SkeletonDataUrlLoader.h"

REFLECT(PvEChimeraDetailView, BaseUIView) {
    FIELDS(txtName, txtInfo, txtClass, figure);
}

void PvEChimeraDetailView::OnEnabled() {
    if (!id.empty()) StartRoutine(ShowFigure()); // the figure was removed while the view was inactive
}

void PvEChimeraDetailView::OnBeforeShow(const int& chimeraType) {
    constexpr int modelsPerKind = 256; // `chimeraType` combines both numbers
    // Type 514 gives kind 2 and model 2.
    const int kind = chimeraType / modelsPerKind;
    const int model = chimeraType % modelsPerKind;
    id = ChimeraData::GetChimeraId(kind, model);
    txtName->SetLocalization("locid.chimera.name." + id);
    txtInfo->SetLocalization("locid.chimera.desc." + id);
    txtClass->SetText(LocText::Get("locid.class") + ": " + LocText::Get("locid.class.9")); // "No class"
    // A routine for the previous chimera may still be waiting for its data and would set the
    // figure a second time.
    StopRoutines();
    StartRoutine(ShowFigure());
}

Routine PvEChimeraDetailView::ShowFigure() {
    figure->SetChimeraData(id);
    if (figure->GetSkeleton()) co_return;
    const auto loader = std::make_shared<SkeletonDataUrlLoader>(FighterIdUtil::GetChimeraPath(id));
    loader->Start();
    const auto isOver = [loader] { return loader->GetState() != JobState::Running; };
    // Failure ends the wait as well, since any state but Running counts as over.
    co_await Until(isOver);
    figure->SetChimeraData(id);
}
