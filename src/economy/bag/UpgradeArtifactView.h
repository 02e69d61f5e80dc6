#pragma once

#include "models/economy/ArtifactsData.h"
#include "ui/framework/ServerChange.h"
#include "ui/framework/ViewOf.h"

class ArtifactView;
class Button;
class PriceView;

/// Compares an artifact with its next level, and upgrades it for a price.
class UpgradeArtifactView : public ViewOf<ArtifactItem> {
public:
    void OnClickUpgrade();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const ArtifactItem& item) override;

private:
    friend Reflection;

    void CheckBalance();
    /// Updates the price, or closes the view if the artifact's level has changed: on another device, or by an
    /// upgrade whose response was lost.
    void CheckArtifact();
    /// The server charges its current price, so upgrade only if that's still the price on screen.
    void OnPriceRead();
    void OnUpgraded();

    Ref<ArtifactView> artifactViewBefore;
    Ref<ArtifactView> artifactViewAfter;
    Ref<PriceView> costView;
    Ref<Button> buttonUpgrade;

    ArtifactItem data;
    ServerChange change;
};
