/*
 * Turns JSON sheets into sprites that share one texture, and keeps the sheets in a catalogue that
 * lives as long as the program. Load consults the catalogue first and adds a sheet only after its
 * sprites are read, so the order in it is the order of loading. Lookups by sprite name go through
 * that list backwards and end at a shared placeholder. Reading ahead walks through a copy of the
 * list and lets one texture arrive before it starts the next.
 */
#include "engine/graphics/SpriteSheet.h"

#include "engine/core/Log.h"
#include "engine/core/Resources.h"
#include "engine/core/Task.h"

#include <boost/json.hpp>

#include <filesystem>
#include <set>
#include <vector>

namespace json = boost::json;

namespace {

struct Catalogue {
    // The order matters: Find searches from the back, FindSheet from the front.
    std::vector<std::pair<std::string, std::shared_ptr<const SpriteSheet>>> sheets; ///< by path; oldest first
    // Names for which Get has already logged a warning.
    std::set<std::string, std::less<>> missingNames;
};

Catalogue& GetCatalogue() {
    static Catalogue catalogue;
    return catalogue;
}

/// Returns the numbers of an array if it holds exactly N.
template <std::size_t N>
std::optional<std::array<float, N>> ReadNumbers(const json::object& from, std::string_view key) {
    const json::value* value = from.if_contains(key);
    const json::array* list = value ? value->if_array() : nullptr;
    if (!list || list->size() != N) return {};
    std::array<float, N> numbers;
    for (std::size_t i = 0; i < N; ++i) {
        boost::system::error_code error;
        // Whole numbers are converted too. One element that isn't a number invalidates the entire
        // array.
        numbers[i] = (*list)[i].to_number<float>(error);
        if (error) return {};
    }
    return numbers;
}

std::shared_ptr<const Sprite> ReadSprite(std::string_view name, const json::value& entry,
                                         const std::shared_ptr<Texture>& texture) {
    const json::object* values = entry.if_object();
    const auto place = values ? ReadNumbers<4>(*values, "rect") : std::nullopt;
    if (!place) return {};
    auto sprite = std::make_shared<Sprite>();
    sprite->name = name;
    sprite->texture = texture;
    const auto [x, y, width, height] = *place;
    sprite->rect = {x, y, width, height};
    const Rect whole = {0, 0, float(texture->GetWidth()), float(texture->GetHeight())};
    // Rectangles from the file mean nothing on the small chequer, so the sprite shows all of it
    // and keeps the default border, pivot and scale.
    if (texture == Texture::Placeholder()) { // the picture can't be loaded
        sprite->rect = whole;
        return sprite;
    }
    // A rectangle that sticks out is cut by the intersection and then differs: on a texture 256
    // pixels wide, x = 250 with width 10 would be cut to 6.
    if (width <= 0 || height <= 0 || whole.Intersect(sprite->rect) != sprite->rect) return {};

    // The remaining values are optional. If one is malformed, its default stays and nothing is
    // logged.
    if (const auto border = ReadNumbers<4>(*values, "border")) {
        const auto [left, bottom, right, top] = *border;
        sprite->border = {left, bottom, right, top};
    }
    if (const auto pivot = ReadNumbers<2>(*values, "pivot")) sprite->pivot = {(*pivot)[0], (*pivot)[1]};
    if (const json::value* scale = values->if_contains("scale")) {
        boost::system::error_code error;
        const auto number = scale->to_number<float>(error);
        // GetSize divides by this number, so zero and negative scales are ignored. With 2, a
        // rectangle 64 pixels wide measures 32 design units.
        if (!error && number > 0) sprite->pixelsPerUnit = number;
    }
    return sprite;
}

} // namespace

std::shared_ptr<const SpriteSheet> SpriteSheet::Load(const std::string& path) {
    auto& sheets = GetCatalogue().sheets;
    for (const auto& [known, sheet] : sheets) {
        if (known == path) return sheet;
    }

    const std::filesystem::path file(path);
    boost::system::error_code error;
    const json::value content = json::parse(Resources::Read(path).value_or(""), error);
    const json::object* values = error ? nullptr : content.if_object();
    const json::value* image = values ? values->if_contains("image") : nullptr;
    const json::value* entries = values ? values->if_contains("sprites") : nullptr;
    // Nothing has been added to the catalogue yet, so another call with this path tries again.
    if (!image || !image->is_string() || !entries || !entries->is_object()) {
        Log::Error("Can't read sprite sheet {}", path);
        return {};
    }

    const auto sheet = std::make_shared<SpriteSheet>();
    sheet->name = file.stem().string();
    // The image's path is relative to the sheet: "ui.png" in "art/ui.json" means "art/ui.png".
    // Load gives the placeholder on failure, never null, so ReadSprite can rely on a texture.
    const auto texture =
        Texture::Load((file.parent_path() / image->get_string().c_str()).string(), {.shrinks = true});
    for (const auto& [key, entry] : entries->get_object()) {
        if (auto sprite = ReadSprite(key, entry, texture)) {
            sheet->sprites.emplace(key, std::move(sprite));
        } else {
            Log::Warning("Sprite {} of {} doesn't fit into its texture", std::string_view(key), path);
        }
    }
    sheets.emplace_back(path, sheet);
    return sheet;
}

void SpriteSheet::ForgetAll() {
    // This also forgets the missing names, so Get warns about them again.
    GetCatalogue() = {};
}

std::shared_ptr<const Sprite> SpriteSheet::Find(std::string_view sprite) const {
    const auto found = sprites.find(sprite);
    return found == sprites.end() ? nullptr : found->second;
}

namespace SpriteCatalogue {

std::shared_ptr<const Sprite> Find(std::string_view sprite) {
    const auto& sheets = GetCatalogue().sheets;
    for (auto sheet = sheets.rbegin(); sheet != sheets.rend(); ++sheet) {
        if (auto found = sheet->second->Find(sprite)) return found;
    }
    return {};
}

std::shared_ptr<const Sprite> Get(std::string_view sprite) {
    if (auto found = Find(sprite)) return found;
    // The set accepts each name once, so a sprite that is requested in every frame doesn't flood
    // the log.
    const bool isFirstTime = GetCatalogue().missingNames.emplace(sprite).second;
    if (isFirstTime) Log::Warning("Sprite {} not found", sprite);
    static const auto placeholder = Sprite::Whole(Texture::Placeholder());
    return placeholder;
}

std::shared_ptr<const SpriteSheet> FindSheet(std::string_view sheet) {
    // If sheets in different folders share a name, the one loaded first is returned.
    for (const auto& [path, known] : GetCatalogue().sheets) {
        if (known->GetName() == sheet) return known;
    }
    return {};
}

static Task<> ReadAheadInTurn() {
    const auto sheets = GetCatalogue().sheets; // a copy, since more may be loaded meanwhile
    for (const auto& [path, sheet] : sheets) {
        // Texture::IsReading stays true until UploadReadPictures has removed the finished textures
        // from its list.
        const Wait othersRead = Until([] { return !Texture::IsReading(); });
        co_await othersRead;
        const auto& sprites = sheet->GetSprites();
        // All sprites of a sheet share its texture, so the first one is enough.
        if (!sprites.empty()) sprites.begin()->second->texture->ReadAhead();
    }
}

void ReadAhead() {
    ReadAheadInTurn();
}

} // namespace SpriteCatalogue
