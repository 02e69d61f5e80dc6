/*
 * Mirrors the pages of the glyph atlas in textures, bringing them up to date only when someone
 * asks for a page. Get uploads what has changed and returns the texture. Update runs in each
 * frame's input step, and raises onRebuilt if the atlas has restarted or the context or language
 * has changed.
 */
#include "engine/stage/GlyphPages.h"

#include "engine/core/Frame.h"
#include "engine/graphics/GraphicsContext.h"
#include "engine/graphics/Texture.h"
#include "engine/text/FontSet.h"
#include "engine/text/GlyphAtlas.h"

#include <vector>

namespace GlyphPages {

Event<> onRebuilt;

namespace {

std::vector<std::shared_ptr<Texture>> textures;
/// What the textures contain: the atlas's generation and version, and the OpenGL context that holds them.
int generation = 0;
std::uint64_t version = 0;
int context = 0;

bool IsCurrent() {
    return generation == GlyphAtlas::Main().Generation() && context == GraphicsContext::Current();
}

void Upload() {
    const GlyphAtlas& atlas = GlyphAtlas::Main();
    if (!IsCurrent()) {
        generation = atlas.Generation();
        context = GraphicsContext::Current();
        // Version 0 makes the check below compare against a fresh start, so that the new textures
        // receive the earlier glyphs too.
        version = 0;
        textures.clear();
    }
    if (version == atlas.Version()) return;
    for (int page = 0; page < atlas.PageCount(); ++page) {
        // Textures are only appended: with two textures and three pages, the loop creates the
        // third when `page` is 2.
        if (page == static_cast<int>(textures.size())) {
            const auto format = atlas.IsColored(page) ? Texture::Format::Color : Texture::Format::Alpha;
            textures.push_back(
                Texture::Create(atlas.PageSize(page), atlas.PageSize(page), {.format = format}));
            textures.back()->SetName("glyphs");
        }
        const GlyphAtlas::Area part = atlas.ChangedSince(page, version);
        if (part.width == 0) continue; // nothing has changed
        textures[static_cast<std::size_t>(page)]->Update(part.x, part.y, part.width, part.height,
                                                         atlas.Copy(page, part).data());
    }
    version = atlas.Version();
}

void Update() {
    static std::string language = FontSet::Language();
    GlyphAtlas::Main().RestartIfFull();
    const bool isSameLanguage = language == FontSet::Language();
    if (IsCurrent() && isSameLanguage) return;
    language = FontSet::Language();
    // Must precede the event: it stores the new generation and context, so that IsCurrent holds
    // again and the next frame doesn't repeat all this.
    Upload();
    Frame::RequestDrawing();
    onRebuilt(); // all visible labels are laid out again
}

[[maybe_unused]] const bool isPartOfFrame = (Frame::Add(Frame::Step::Input, &Update), true);

} // namespace

std::shared_ptr<Texture> Get(int page) {
    Upload();
    return textures[static_cast<std::size_t>(page)];
}

} // namespace GlyphPages
