#pragma once

#include "app/kit/CoroutineJob.h"

/// Loads the sprite sheets of the content packs and publishes them as Locator<ISpriteSheetCache>. Their icons
/// are also added to DefaultAssets. Textures that take longer than 15 seconds are skipped.
class LoadSpritesheetJob : public CoroutineJob {
protected:
    Routine ExecuteCoroutine() override;
};

/// The same before a battle, including the battlefield's pictures. The client's own sprites take precedence.
class LoadBattleSpritesheetJob : public CoroutineJob {
protected:
    Routine ExecuteCoroutine() override;
};
