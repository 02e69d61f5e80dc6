#pragma once

#include "engine/data/Hash.h"

namespace PasswordHash {

/// As the e-mail login sends a password: 64 hexadecimal digits.
inline std::string Sha256Hex(std::string_view text) {
    return Hash::Hex(Hash::Sha256(text));
}

} // namespace PasswordHash
