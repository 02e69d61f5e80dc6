/*
 * Registers the groups' names and the field that assigns an effect to one of them.
 */
#include "ui/widgets/motion/GroupedUIEffect.h"

#include "engine/core/Reflect.h"

REFLECT(UIFXGroup) {
    VALUES(MyVexos, MyVexosVexoDetailIn, MyVexosVexoDetailOut, MyVexosVexoFilter, Setting, Inventory, Friends,
           MatchHistory, PvELobby, Leaderboard);
}
REFLECT(GroupedUIEffect, CommonUIEffect) {
    FIELDS(group);
}
