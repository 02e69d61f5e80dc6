#pragma once

/// The frames in which the server's operations come.
namespace RushWrapper {

inline constexpr int FirstDataOffset = 8; ///< Where they begin, behind the header.
inline constexpr int SyncByteExpected =
    128; ///< The first byte there, when the frame begins with a full state.

/// Nobody hears of changes any more.
void CleanAllEvents();

} // namespace RushWrapper
