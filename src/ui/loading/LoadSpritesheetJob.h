#pragma once

#include "app/kit/CoroutineJob.h"

/// Makes sprites of the sheets in the content packs, finds the icons among them their places in the
/// DefaultAssets, and publishes all as Locator<ISpriteSheetCache>. Pictures that don't come within 15 seconds
/// are left out.
class LoadSpritesheetJob : public CoroutineJob {
protected:
    Routine ExecuteCoroutine() override;
};

/// The same before a battle, with the pictures of the battlefield. The client's own ones go first.
class LoadBattleSpritesheetJob : public CoroutineJob {
protected:
    Routine ExecuteCoroutine() override;
};
