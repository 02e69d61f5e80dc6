#pragma once

#include "engine/core/Callback.h"

#include <memory>

class Texture;

/// The pages of GlyphAtlas::Main as textures, shared by everything that paints texts.
namespace GlyphPages {

/// Returns a page's texture, after uploading the glyphs that were drawn since the last call.
std::shared_ptr<Texture> Get(int page);

/// Raised if all texts must be laid out again, even unchanged ones: after the atlas has restarted, the window
/// was reopened, or the player has changed the language. This happens before a frame's updates.
extern Event<> onRebuilt;

} // namespace GlyphPages
