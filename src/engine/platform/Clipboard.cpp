/*
 * Passes text to and from SDL's clipboard; the text that SDL returns is copied, then freed with
 * SDL_free.
 */
#include "engine/platform/Clipboard.h"

#include <SDL_clipboard.h>
#include <SDL_stdinc.h>

namespace Clipboard {

std::string Get() {
    char* text = SDL_GetClipboardText();
    std::string result = text ? text : "";
    SDL_free(text);
    return result;
}

bool Set(const std::string& text) {
    return SDL_SetClipboardText(text.c_str()) == 0;
}

} // namespace Clipboard
