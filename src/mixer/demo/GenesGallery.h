#pragma once

#include "engine/core/Component.h"

/// The Genes scene: random creatures, with a column for each class and a row for each colour, to check
/// whether everything that genes can mix looks good together.
class GenesGallery : public Component {
public:
    int number = 1; ///< the random seed; the arrow keys change it

protected:
    void OnFirstFrame() override { Show(); }
    void OnFrame() override;

private:
    void Show();
};
