#pragma once

/// The frames that contain the server's operations.
namespace RushWrapper {

inline constexpr int FirstDataOffset = 8; ///< Where the operations begin, after the header
inline constexpr int SyncByteExpected =
    128; ///< The first byte after the header if the frame starts with a full state

/// Removes all listeners of the mirrored state.
void CleanAllEvents();

} // namespace RushWrapper
