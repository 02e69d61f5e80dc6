#pragma once

#include "engine/graphics/InputEvent.h"

#include <cstdint>
#include <vector>

struct SDL_Window;
union SDL_Event;

/// Puts the device's events into our words.
class WindowEvents {
public:
    /// Where the picture lies on the window.
    struct Place {
        Rect area;
        float density;
        SDL_Window* window;
    };
    void Translate(const SDL_Event& event, const Place& place, std::vector<InputEvent>& to);

private:
    int GetFingerNumber(std::int64_t finger);

    std::vector<std::int64_t> fingers; ///< the device's numbers of those that touch; -1 where one has left
};
