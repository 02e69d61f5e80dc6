#pragma once

#include "engine/core/Component.h"

class HomeVexoGxpBar;
class Vexo2dSkeletonGraphic;

/// One of the team that goes into the next stage, with its level.
struct PvELobbyMember : Component {
    Ref<Vexo2dSkeletonGraphic> figure;
    Ref<HomeVexoGxpBar> level;
};
