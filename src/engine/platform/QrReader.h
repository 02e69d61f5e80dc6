#pragma once

#include "engine/platform/GreyPicture.h"

#include <string>

/// Reads QR codes.
namespace QrReader {

/// The text of a code in the picture; empty when there is none.
std::string Read(const GreyPicture& picture);

} // namespace QrReader
