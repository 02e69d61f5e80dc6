#pragma once

#include "engine/core/Callback.h"

#include <memory>

class Texture;

/// The pages of GlyphAtlas::Main as textures, shared by everything that paints texts.
namespace GlyphPages {

/// Returns a page's texture, after uploading the glyphs that were drawn since the last call.
std::shared_ptr<Texture> Get(int page);

/// All texts must be laid out again, even unchanged ones: the atlas has restarted, the window is a new one,
/// or the player has changed the language. Raised before a frame's updates.
extern Event<> onRebuilt;

} // namespace GlyphPages
