#pragma once

#include "engine/platform/GreyPicture.h"

#include <string>

namespace QrReader {

/// Returns the text of a QR code in the picture; empty if there is none.
std::string Read(const GreyPicture& picture);

} // namespace QrReader
