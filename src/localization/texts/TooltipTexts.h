/*
 * Holds the hints for game modes and goods as compile-time constants, each pairing a key that
 * starts with "tooltip." with its English wording. Line breaks and colour tags are part of the
 * wording, so a translation has to carry them too. Neighbouring string literals are joined without
 * a gap, so a piece that stops in the middle of a sentence must keep its trailing space.
 */
#pragma once

#include "localization/LocText.h"

/// The tooltips of game modes and goods.
namespace LocText::Tooltip {
// {id} is a named placeholder, unlike the positional {N} of other texts.
inline constexpr Text Artifact{
    "tooltip.artifact",
    "Cursed Artifact: {id}\nIn battle, it gives one creature this class for some rounds, friend or foe."};
inline constexpr Text Tower{"tooltip.tower", "Tower: climb floor by floor. Every floor is a harder battle."};
inline constexpr Text Arena{
    "tooltip.arena",
    "Arena: battle other players, climb the ranking and win GXP, gold chests and artifacts."};
inline constexpr Text Coliseum{"tooltip.coliseum",
                               "Cursed Coliseum: turn over cursed cards and win GXP, gold, ZLT and "
                               "VKX.\n\nSome events add GP. The event tells you more."};
inline constexpr Text MiniTour{
    "tooltip.mini_tour",
    "Join the daily mini tournament and win <color=#EC6C25>gold, artifacts, ZLT and VKX</color>."};
inline constexpr Text Tournament{"tooltip.tournament",
                                 "Tournament: meet the strongest and win gold, ZLT, VKX and GXP.\n\nSome "
                                 "events add GP. The event tells you more."};
// The hour of the daily loss is plain wording, not a token, so it has to be changed here if the
// rule changes.
inline constexpr Text Leaderboard{
    "tooltip.leaderboard",
    "<color=#FFC23B>Ranking points</color>\n- Every day at 00:00 UTC some of your points fade.\n- The higher "
    "your rank, the more of them.\n- Our blog explains how it works."};
inline constexpr Text Adventure{"tooltip.adventure",
                                "Adventure: explore the world, meet its chimeras and earn GXP."};
inline constexpr Text BattlePass{"tooltip.battle_pass", "Climb the arena to claim these rewards."};
} // namespace LocText::Tooltip
