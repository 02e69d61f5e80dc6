#pragma once

class CommonFighterFigure;

/// Marks on fighters whose HP have run out. CommonFighterFigure removes them when the fighter recovers.
namespace FighterMarks {

/// Marks the fighter as being in its last stand, in which it fights on for some turns.
void AddLastStand(CommonFighterFigure& fighter);

/// Turns a dead creature into a ghost, and lets a dead chimera disappear.
void AddSoul(CommonFighterFigure& fighter);

} // namespace FighterMarks
