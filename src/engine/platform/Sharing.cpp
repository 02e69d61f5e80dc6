/*
 * Leaves all the work to Clipboard and returns its result unchanged.
 */
#include "engine/platform/Sharing.h"

#include "engine/platform/Clipboard.h"

namespace Sharing {

bool ShareText(const std::string& text) {
    return Clipboard::Set(text);
}

} // namespace Sharing
