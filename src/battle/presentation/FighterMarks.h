#pragma once

class CommonFighterFigure;

/// What hangs on fighters whose HP have run out. It goes when CommonFighterFigure learns that they are well
/// again.
namespace FighterMarks {

/// Shows that it fights on for some turns.
void AddLastStand(CommonFighterFigure& fighter);

/// Leaves a soul of a creature that has died, and lets a chimera vanish.
void AddSoul(CommonFighterFigure& fighter);

} // namespace FighterMarks
