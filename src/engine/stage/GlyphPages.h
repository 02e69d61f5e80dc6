#pragma once

#include "engine/core/Callback.h"

#include <memory>

class Texture;

/// The pages of GlyphAtlas::Main as textures, shared by all who paint texts.
namespace GlyphPages {

/// A page as it is now: glyphs that were drawn since the last call are brought to the card first.
std::shared_ptr<Texture> Get(int page);

/// Resting texts must be laid out again, because the atlas began anew or the player changed the language.
/// Raised before a frame's updates.
extern Event<> onRebuilt;

} // namespace GlyphPages
