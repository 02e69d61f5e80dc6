/*
 * Chooses the font that draws each cluster of characters. A face is looked for among the packaged
 * files, then through fontconfig, and the result is kept in one table of families that the sets
 * share. GetFont takes the family's own face, or else one from the default and fallback families.
 * GetFontFor starts from that face and goes on through emoji, Chinese and general families, and
 * last through the system's other fonts. The tables and the language are shared without locks, so
 * all calls have to come from one thread.
 */
#include "engine/text/FontSet.h"

#include "engine/core/Log.h"
#include "engine/core/Resources.h"

#include <fontconfig/fontconfig.h>
#include <utf8proc.h>

#include <algorithm>
#include <array>
#include <map>
#include <memory>
#include <optional>

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

namespace {

// A friendly, round font that also covers Vietnamese. Its medium weight reads best. The bold weight belongs
// to another family name.
constexpr const char* DefaultFamily = "Quicksand Medium";
constexpr const char* DefaultBoldFamily = "Quicksand";

constexpr const char* EmojiFamily = "Noto Color Emoji";
// The order matters: GetFont and GetFontFor try these from first to last.
constexpr std::array FallbackFamilies = {"Noto Sans", "Noto Sans Symbols", "Noto Sans Symbols2",
                                         "DejaVu Sans"};

// Read again at each fallback search, so a change needs no table to be cleared.
std::string language = "en";

// Only "ja" selects the Japanese shapes; every other code, even "en", gets the simplified Chinese
// ones.
const char* ChineseFamily() {
    return language == "ja" ? "Noto Sans CJK JP" : "Noto Sans CJK SC";
}

/// A packaged font file for the style, or the nearest one from which it can be synthesized.
std::optional<Font::File> FindPackaged(std::string family, FontStyle style) {
    // File names have no spaces: bold "Noto Sans" is first looked for as
    // "fonts/NotoSans-Bold.ttf".
    std::erase(family, ' ');
    struct Variant {
        const char* name;
        FontStyle style;
    };
    // Ordered so that the first file found needs the least imitation. For bold italic, if only
    // "-Bold" and "-Regular" exist, "-Bold" is taken and just the slant is imitated.
    static constexpr Variant variants[] = {{"-BoldItalic", {.bold = true, .italic = true}},
                                           {"-Bold", {.bold = true}},
                                           {"-Italic", {.italic = true}},
                                           {"-Regular", {}},
                                           {"", {}}};
    for (const Variant& variant : variants) {
        // Imitation can add a style but can't remove one, so a variant with a style that wasn't
        // requested is skipped.
        const bool isTooBold = variant.style.bold && !style.bold;
        const bool isTooItalic = variant.style.italic && !style.italic;
        if (isTooBold || isTooItalic) continue;
        for (const char* ending : {".ttf", ".otf", ".ttc"}) {
            std::string path = Resources::Locate("fonts/" + family + variant.name + ending);
            if (path.empty()) continue;
            // `face` stays 0, so a packaged collection (.ttc) is opened at its first face.
            return Font::File{.path = std::move(path),
                              .fakeBold = style.bold && !variant.style.bold,
                              .fakeItalic = style.italic && !variant.style.italic};
        }
    }
    return {};
}

/// Exempts fontconfig's settings from the leak check, which can't follow their references because
/// they are offsets.
void LoadSettings() {
#ifdef __SANITIZE_ADDRESS__
    const __lsan::ScopedDisabler unchecked;
#endif
    // Does nothing once the configuration is loaded, so each search may call it.
    FcInit();
}

// Compares all names of the pattern, as a font can list several, for example in other languages.
// The loop ends at the first index without a name.
bool HasFamilyName(FcPattern* found, const std::string& family) {
    FcChar8* name = nullptr;
    for (int i = 0; FcPatternGetString(found, FC_FAMILY, i, &name) == FcResultMatch; ++i) {
        if (FcStrCmpIgnoreCase(name, reinterpret_cast<const FcChar8*>(family.c_str())) == 0) return true;
    }
    return false;
}

/// Fontconfig may return a regular face for a bold or italic style, and report it as bold or oblique. It then
/// sets FC_EMBOLDEN or FC_MATRIX, which means that the style has to be synthesized.
std::optional<Font::File> ToFile(FcPattern* found, FontStyle style) {
    FcChar8* path = nullptr;
    // These defaults remain if the pattern lacks a property.
    int face = 0;
    int weight = FC_WEIGHT_REGULAR;
    int slant = FC_SLANT_ROMAN;
    FcMatrix* matrix = nullptr;
    FcBool embolden = false;
    if (FcPatternGetString(found, FC_FILE, 0, &path) != FcResultMatch) return {};
    FcPatternGetInteger(found, FC_INDEX, 0, &face);
    FcPatternGetInteger(found, FC_WEIGHT, 0, &weight);
    FcPatternGetInteger(found, FC_SLANT, 0, &slant);
    FcPatternGetMatrix(found, FC_MATRIX, 0, &matrix);
    FcPatternGetBool(found, FC_EMBOLDEN, 0, &embolden);
    // If the font lacks the requested style, `embolden` and `matrix` may ask the program to imitate it.
    const bool isBold = weight >= FC_WEIGHT_DEMIBOLD && !embolden;
    const bool isItalic = slant != FC_SLANT_ROMAN && !matrix;
    // The path is copied here, because the string belongs to `found`, which the caller may
    // destroy. A flag is only set for a requested style: if bold is wanted and the match is bold
    // merely through `embolden`, `isBold` is false and `fakeBold` true.
    return Font::File{.path = reinterpret_cast<const char*>(path),
                      .face = face,
                      .fakeBold = style.bold && !isBold,
                      .fakeItalic = style.italic && !isItalic};
}

// Fontconfig answers with the closest font even if the family isn't installed. Without the
// comparison of names, a missing family would seem to be found, and the fallbacks would never get
// their turn.
std::optional<Font::File> FindInstalled(const std::string& family, FontStyle style) {
    LoadSettings();
    FcPattern* wanted = FcPatternCreate();
    FcPatternAddString(wanted, FC_FAMILY, reinterpret_cast<const FcChar8*>(family.c_str()));
    FcPatternAddInteger(wanted, FC_WEIGHT, style.bold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR);
    FcPatternAddInteger(wanted, FC_SLANT, style.italic ? FC_SLANT_ITALIC : FC_SLANT_ROMAN);
    // Both substitutions have to come before the match: they apply the user's configuration and
    // fill in what the pattern leaves open.
    FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
    FcDefaultSubstitute(wanted);
    FcResult result;
    FcPattern* found = FcFontMatch(nullptr, wanted, &result);
    std::optional<Font::File> file;
    if (found && HasFamilyName(found, family)) file = ToFile(found, style);
    if (found) FcPatternDestroy(found);
    FcPatternDestroy(wanted);
    return file;
}

// Null means either that there is no file or that it can't be opened, so callers move on in both
// cases.
std::unique_ptr<Font> OpenIfFound(const std::optional<Font::File>& file) {
    return file ? Font::Open(*file) : nullptr;
}

/// All other fonts of the system, for scripts that no other family covers. They are tried last, and a font is
/// only opened if it has the character.
class SystemFonts {
public:
    const Font* Find(char32_t character) {
        if (!sorted) Sort();
        for (int i = 0; sorted && i < sorted->nfont; ++i) {
            FcCharSet* characters = nullptr;
            FcPatternGetCharSet(sorted->fonts[i], FC_CHARSET, 0, &characters);
            // The character set comes from fontconfig's own data, so unsuitable fonts are ruled
            // out without opening their files.
            if (!characters || !FcCharSetHasChar(characters, character)) continue;
            auto [entry, isNew] = opened.try_emplace(i);
            // A font that fails to open stays in the map as null, so it isn't tried again for the
            // next character.
            if (isNew) entry->second = OpenIfFound(ToFile(sorted->fonts[i], {}));
            if (entry->second && entry->second->Has(character)) return entry->second.get();
        }
        return nullptr;
    }

private:
    // The first FcTrue drops fonts that add no characters to those before them, which keeps the
    // list short.
    void Sort() {
        LoadSettings();
        FcPattern* wanted = FcPatternCreate();
        FcPatternAddString(wanted, FC_FAMILY, reinterpret_cast<const FcChar8*>("sans-serif"));
        FcPatternAddBool(wanted, FC_SCALABLE, FcTrue);
        FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
        FcDefaultSubstitute(wanted);
        FcResult result;
        sorted = FcFontSort(nullptr, wanted, FcTrue, nullptr, &result);
        FcPatternDestroy(wanted);
    }

    FcFontSet* sorted = nullptr; // kept until the client ends, like the fonts themselves
    // Keys are positions in `sorted`, so that list must not be replaced once this has entries.
    std::map<int, std::unique_ptr<Font>> opened;
};

// The cluster must not be empty. Variation selectors decide first; without one, the first
// character does. U+1F600 counts as an emoji by itself, but the heart U+2764 lies below 0x1F000
// and needs U+FE0F after it.
bool IsEmoji(std::u32string_view cluster) {
    if (cluster.find(U'\uFE0E') != cluster.npos) return false; // requests a plain character
    if (cluster.find(U'\uFE0F') != cluster.npos) return true;
    const auto kind = utf8proc_get_property(utf8proc_int32_t(cluster[0]))->boundclass;
    return cluster[0] >= 0x1F000 && (kind == UTF8PROC_BOUNDCLASS_EXTENDED_PICTOGRAPHIC ||
                                     kind == UTF8PROC_BOUNDCLASS_REGIONAL_INDICATOR);
}

bool HasAll(const Font& font, std::u32string_view cluster) {
    return std::all_of(cluster.begin(), cluster.end(), [&](char32_t character) {
        // Joiners and variation selectors control the shaping and need no glyph.
        return character == 0x200D || (character >= 0xFE00 && character <= 0xFE0F) || font.Has(character);
    });
}

} // namespace

/// The four faces of a family, each opened when it is first needed.
struct FontSet::Family {
    std::string name;
    // The name under which bold faces are searched; it differs from `name` only for the default
    // family.
    std::string boldName;
    struct Face {
        // Tells a face that couldn't be opened from one not yet requested, so a failed search
        // isn't repeated for every text.
        bool tried = false;
        std::unique_ptr<Font> font;
    };
    std::array<Face, 4> faces;

    const Font* Get(FontStyle style) {
        // 0 is regular, 1 italic, 2 bold and 3 bold italic.
        Face& face = faces[size_t(style.bold * 2 + style.italic)];
        if (!face.tried) {
            face.tried = true;
            face.font = Open(style);
        }
        return face.font.get();
    }

    // For the bold default font, this tries a packaged "Quicksand", then an installed one, and
    // finally an installed "Quicksand Medium", thickened if necessary.
    std::unique_ptr<Font> Open(FontStyle style) const {
        const std::string& wanted = style.bold ? boldName : name;
        std::unique_ptr<Font> font = OpenIfFound(FindPackaged(wanted, style));
        if (!font) font = OpenIfFound(FindInstalled(wanted, style));
        if (!font && wanted != name) font = OpenIfFound(FindInstalled(name, style));
        return font;
    }

    // Map entries keep their address when others are added, which the references held by each
    // FontSet depend on.
    static Family& Named(const std::string& name) {
        static std::map<std::string, Family> families;
        const auto [entry, isNew] = families.try_emplace(name);
        if (isNew) {
            entry->second.name = name;
            entry->second.boldName = name == DefaultFamily ? DefaultBoldFamily : name;
        }
        return entry->second;
    }
};

const FontSet& FontSet::Named(std::string_view family) {
    static std::map<std::string, FontSet, std::less<>> sets;
    // Has to precede the lookup, so that the empty name and the default's full name lead to the
    // same set.
    if (family.empty()) family = DefaultFamily;
    const auto known = sets.find(family);
    if (known != sets.end()) return known->second;
    const std::string name(family);
    Family& faces = Family::Named(name);
    // Opens the regular face at once to check the family. As a set is created once per name, the
    // warning isn't repeated.
    if (!faces.Get({})) Log::Warning("Font {} not found; using another", name);
    return sets.emplace(name, FontSet(faces)).first->second;
}

void FontSet::SetLanguage(std::string_view code) {
    language = code;
}
const std::string& FontSet::Language() {
    return language;
}

const Font& FontSet::GetFont(FontStyle style) const {
    if (const Font* font = own.Get(style)) return *font;
    if (const Font* font = Family::Named(DefaultFamily).Get(style)) return *font;
    for (const char* family : FallbackFamilies) {
        if (const Font* font = Family::Named(family).Get(style)) return *font;
    }
    // Initialized once, so the error is logged a single time.
    static const std::unique_ptr<Font> none = [] {
        Log::Error("No fonts found; texts can't be shown");
        return Font::Empty();
    }();
    return *none;
}

// The cluster must not be empty, as its first character is read.
const Font& FontSet::GetFontFor(std::u32string_view cluster, FontStyle style) const {
    const Font& usual = GetFont(style);
    const bool isEmoji = IsEmoji(cluster);
    // An emoji skips this shortcut, so that the emoji family comes first even if the usual font
    // has a plain glyph for it.
    if (!isEmoji && HasAll(usual, cluster)) return usual;

    // Tried in this order. A family is only opened if those before it lack the cluster.
    std::array<const char*, 2 + FallbackFamilies.size()> families = {EmojiFamily, ChineseFamily()};
    std::ranges::copy(FallbackFamilies, families.begin() + 2);
    // Remembers the first font that has at least the leading character, beginning with the usual
    // one. It is used if no family covers the whole cluster, for example a letter with a rare
    // accent.
    const Font* partial = usual.Has(cluster[0]) ? &usual : nullptr;
    for (const char* family : families) {
        // Comparing pointers is enough, because the array holds this very constant.
        const bool isEmojiFamily = family == EmojiFamily;
        if (isEmojiFamily && !isEmoji) continue;
        // Emoji are requested in the regular style, so they are neither thickened nor slanted.
        const Font* font = Family::Named(family).Get(isEmojiFamily ? FontStyle() : style);
        if (!font) continue;
        if (HasAll(*font, cluster)) return *font;
        if (!partial && font->Has(cluster[0])) partial = font;
    }
    if (partial) return *partial;
    static SystemFonts others;
    // Only looks for the first character. If no font has it, the usual font is returned despite
    // lacking the glyph.
    const Font* font = others.Find(cluster[0]);
    return font ? *font : usual;
}
