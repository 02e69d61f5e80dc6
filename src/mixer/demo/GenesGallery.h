#pragma once

#include "engine/core/Component.h"

/// The scene Genes: creatures whose genes are left to chance, a column a class and a row a colour, to see
/// whether all that genes can mix looks good together.
class GenesGallery : public Component {
public:
    int number = 1; ///< chooses the creatures; the arrow keys go on to others

protected:
    void OnFirstFrame() override { Show(); }
    void OnFrame() override;

private:
    void Show();
};
