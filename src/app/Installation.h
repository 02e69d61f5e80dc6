#pragma once

/// The files that are installed with the client.
namespace Installation {

/// Makes the packaged files readable through Resources, and loads the sprite sheets and the palette.
void Open();

} // namespace Installation
