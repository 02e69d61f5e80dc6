#pragma once

#include "engine/core/Component.h"

class HomeVexoGxpBar;
class Vexo2dSkeletonGraphic;

/// A creature of the team that will fight, with its level.
struct PvELobbyMember : Component {
    Ref<Vexo2dSkeletonGraphic> figure;
    Ref<HomeVexoGxpBar> level;
};
