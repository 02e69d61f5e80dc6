#pragma once

/// Where the client finds the files that come with it.
namespace Installation {

/// Makes the packaged files readable through Resources, and loads the sprite sheets and the palette.
void Open();

} // namespace Installation
