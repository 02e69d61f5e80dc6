#pragma once

#include "engine/core/Component.h"

class CommonUIEffect;
class Image;
struct CampaignWorldData;

/// The large picture of a world, which slides in and out. PvEWorldSelectionView has one for each side.
class PvEWorldCellView : public Component {
public:
    /// Null shows the picture for undiscovered worlds.
    void Show(const CampaignWorldData* world);
    void Hide();

private:
    friend Reflection;

    Ref<CommonUIEffect> effect;
    Ref<Image> imgCover;
};
