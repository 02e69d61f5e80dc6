/*
 * Turns battle events into outline changes on a fighter's figure. Gaining card focus and starting
 * a highlight switch the outline on, and their counterparts switch it off. Both causes share one
 * outline mode, so the latest event decides.
 */
#include "battle/hud/FighterHighlightReceiver.h"

#include "battle/flow/BattleEventBus.h"
#include "battle/presentation/CommonFighterFigure.h"
#include "battle/presentation/FigureOutliner.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

REFLECT(FighterHighlightReceiver, Component) {}

void FighterHighlightReceiver::OnCreated() {
    using namespace BattleEventId;
    for (const auto event : {OnInputingGainFocusCard, OnHighlightVexo}) {
        BattleEventBus::AddListener(event, this,
                                    [this](const std::string& fighter) { Highlight(fighter, true); });
    }
    for (const auto event : {OnInputingLostFocusCard, OffHighlightVexo}) {
        BattleEventBus::AddListener(event, this,
                                    [this](const std::string& fighter) { Highlight(fighter, false); });
    }
}

void FighterHighlightReceiver::Highlight(const std::string& fighterId, bool isOn) {
    // The id "all" addresses every receiver; otherwise only the one whose figure has this id
    // reacts.
    if (fighterId != "all" && fighterId != GetComponent<CommonFighterFigure>()->GetFighterId()) return;
    // The figure may have no outliner, and then nothing happens.
    if (auto* outliner = GetComponentInChildren<FigureOutliner>(true))
        outliner->Toggle(isOn ? OutlineMode::Highlight : OutlineMode::Off);
}
