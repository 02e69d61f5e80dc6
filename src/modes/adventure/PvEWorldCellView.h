#pragma once

#include "engine/core/Component.h"

class CommonUIEffect;
class Image;
struct CampaignWorldData;

/// The large picture of a world, which comes from one side and goes again. PvEWorldSelectionView has one for
/// each side.
class PvEWorldCellView : public Component {
public:
    /// Without a world it is one that nobody has discovered.
    void Show(const CampaignWorldData* world);
    void Hide();

private:
    friend Reflection;

    Ref<CommonUIEffect> effect;
    Ref<Image> imgCover;
};
