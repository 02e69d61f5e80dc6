#pragma once

/// The kinds of chests, from the least valuable up. Servers use their numbers.
enum class ChestId { wood_chest, copper_chest, silver_chest, gold_chest, mystic_chest, coloseum_chest };
