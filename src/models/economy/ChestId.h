#pragma once

/// The chests, from the poorest up. Servers call them by their numbers.
enum class ChestId { wood_chest, copper_chest, silver_chest, gold_chest, mystic_chest, coloseum_chest };
