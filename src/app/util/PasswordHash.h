#pragma once

#include "engine/data/Hash.h"

namespace PasswordHash {

/// Hashes a password for the e-mail login. The result has 64 hex digits.
inline std::string Sha256Hex(std::string_view text) {
    return Hash::Hex(Hash::Sha256(text));
}

} // namespace PasswordHash
