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
    /// What was offered may be gone: another device was faster, or an answer got lost.
    void CheckArtifact();
    void OnUpgraded();

    Ref<ArtifactView> artifactViewBefore;
    Ref<ArtifactView> artifactViewAfter;
    Ref<PriceView> costView;
    Ref<Button> buttonUpgrade;

    ArtifactItem data;
    ServerChange change;
};
