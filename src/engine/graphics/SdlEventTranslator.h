#pragma once

#include "engine/graphics/InputEvent.h"

#include <cstdint>
#include <vector>

struct SDL_Window;
union SDL_Event;

/// Translates SDL's events to InputEvents.
class SdlEventTranslator {
public:
    /// Where the drawing area is in the window.
    struct Place {
        Rect area;
        float density;
        SDL_Window* window;
    };
    void Translate(const SDL_Event& event, const Place& place, std::vector<InputEvent>& to);

private:
    int GetFingerNumber(std::int64_t finger);

    /// Whether the pressed key is a shortcut. Some keyboard layouts send text with it, which is dropped.
    bool isShortcut = false;
    std::vector<std::int64_t> fingers; ///< SDL's ids of the fingers on the screen; -1 for free numbers
};
