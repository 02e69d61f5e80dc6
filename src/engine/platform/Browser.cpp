/*
 * Checks that an address is a plausible web address before SDL passes it to the system, and logs
 * why one wasn't opened.
 */
#include "engine/platform/Browser.h"

#include "engine/core/Log.h"

#include <SDL_error.h>
#include <SDL_misc.h>
#include <strings.h>

#include <algorithm>
#include <string_view>

namespace Browser {

namespace {

bool IsWebAddress(const std::string& address) {
    for (const std::string_view scheme : {"https://", "http://"}) {
        if (strncasecmp(address.c_str(), scheme.data(), scheme.size()) == 0) {
            return address.size() > scheme.size() &&
                   std::ranges::none_of(address, [](unsigned char c) { return c <= ' ' || c == 127; });
        }
    }
    return false;
}

} // namespace

bool Open(const std::string& address) {
    if (!IsWebAddress(address)) {
        Log::Warning("Can't open {}: it isn't a web address", address);
        return false;
    }
    if (SDL_OpenURL(address.c_str()) == 0) return true;
    Log::Warning("Can't open {} in a browser: {}", address, SDL_GetError());
    return false;
}

} // namespace Browser
