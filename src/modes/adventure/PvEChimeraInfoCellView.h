#pragma once

#include "engine/core/Component.h"

class Image;

/// A kind of chimera that waits in a stage. Touched, it is shown large.
class PvEChimeraInfoCellView : public Component {
public:
    void SetData(int chimeraType);
    /// Nobody is here.
    void Reset();
    /// For the layout's button
    void OnClickMe();

private:
    friend Reflection;

    Ref<Image> imgAvatar;
    int chimeraType = -1;
};
