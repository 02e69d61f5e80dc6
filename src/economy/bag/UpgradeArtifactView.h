#pragma once

#include "models/economy/ArtifactsData.h"
#include "ui/framework/ServerChange.h"
#include "ui/framework/ViewOf.h"

class ArtifactView;
class Button;
class PriceView;

/// An artifact beside what it becomes with the next level, and what that costs.
class UpgradeArtifactView : public ViewOf<ArtifactItem> {
public:
    void OnClickUpgrade();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const ArtifactItem& item) override;

private:
    friend Reflection;

    void CheckBalance();
    /// It may cost something else now. And what was offered may be gone: another device was faster, or an
    /// answer got lost.
    void CheckArtifact();
    /// The server takes its own price, so it must still be the one that the player sees.
    void OnPriceRead();
    void OnUpgraded();

    Ref<ArtifactView> artifactViewBefore;
    Ref<ArtifactView> artifactViewAfter;
    Ref<PriceView> costView;
    Ref<Button> buttonUpgrade;

    ArtifactItem data;
    ServerChange change;
};
