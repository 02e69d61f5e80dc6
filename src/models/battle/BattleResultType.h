#pragma once

/// How a battle ended for the player.
enum class BattleResultType { Win, Lose, Draw, Unknown };
