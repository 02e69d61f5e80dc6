#pragma once

#include "engine/core/Component.h"

class Image;

/// A kind of chimera among the enemies of a stage. A tap opens its details.
class PvEChimeraInfoCellView : public Component {
public:
    void SetData(int chimeraType);
    /// Hides the cell.
    void Reset();
    /// Called by the layout's button
    void OnClickMe();

private:
    friend Reflection;

    Ref<Image> imgAvatar;
    int chimeraType = -1;
};
