#pragma once

#include <string>

/// How a figure stands out from the others.
enum class FigureFocusMode { Normal, HighlightUnderUI, HighlightOverUI, SelectingOverUI, ToneDown };

/// An animation with which a figure goes somewhere.
struct MoveAnimationInfo {
    std::string animName;
    float middleTime = 0; ///< When the figure sets off, in seconds.
    float duration = 0;
};
