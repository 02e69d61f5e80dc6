#include "engine/text/ShapedText.h"

#include "engine/text/Markup.h"
#include "engine/text/Utf16.h"

#include <hb.h>
extern "C" {
#include <linebreak.h>
}

#include <string>
#include <unordered_map>
#include <utility>

namespace {

constexpr float Em = 65536;
constexpr float TabWidth = 2;

/// Only this many 16-bit units of a character are shown. Otherwise, players could pile accents over other
/// people's lines, and shaping them would take for ever.
constexpr int MaxUnitsPerCharacter = 32;

/// Recently shaped texts, in two generations. When the young generation is full, it becomes the old one, and
/// the previous old one is discarded. Texts that are requested again return to the young one.
class Cache {
public:
    std::shared_ptr<const ShapedText>* Find(std::u16string_view key) {
        if (const auto known = young.find(key); known != young.end()) return &known->second;
        const auto aged = old.find(key);
        return aged == old.end() ? nullptr : &Add(key, aged->second);
    }

    std::shared_ptr<const ShapedText>& Add(std::u16string_view key, std::shared_ptr<const ShapedText> text) {
        constexpr size_t costOfEntry = 16; // so that the cache doesn't hold too many short texts
        units += key.size() + costOfEntry;
        if (units > Capacity) {
            old = std::exchange(young, {});
            units = 0;
        }
        auto& added = young[std::u16string(key)];
        added = std::move(text);
        return added;
    }

private:
    static constexpr size_t Capacity = 100'000;

    struct Hash : std::hash<std::u16string_view> {
        using is_transparent = void;
    };
    using Texts =
        std::unordered_map<std::u16string, std::shared_ptr<const ShapedText>, Hash, std::equal_to<>>;
    Texts young;
    Texts old;
    size_t units = 0;
};

void MakeKey(const FontSet& fonts, std::u16string_view text, std::span<const ShapedText::FaceRun> faces,
             std::u16string& key) {
    // The key contains everything that the shape depends on, and ends with the text.
    key.clear();
    const auto address = reinterpret_cast<uintptr_t>(&fonts);
    for (int part = 0; part < 4; ++part) key += char16_t(address >> (16 * part));
    for (const char letter : FontSet::Language()) key += char16_t(letter);
    for (const auto& face : faces) {
        key += char16_t(0xFFF0 + face.bold * 2 + face.italic);
        key += char16_t(face.first);
        key += char16_t(face.first >> 16);
    }
    key += u'\xFFFF';
    key += text;
}

/// Shapes one paragraph, in runs of the same font.
class Shaper {
public:
    Shaper(std::u16string_view whole, ShapedText& shaped)
        : text(whole)
        , result(shaped) {}

    void Run(const FontSet& fonts, std::span<const ShapedText::FaceRun> faces) {
        FindUnits();
        // Characters in a row that have the same font are shaped together.
        const Font* font = nullptr;
        int rowStart = 0;
        size_t face = 0;
        int end = 0;
        for (int first = 0; first < int(text.size()); first = end) {
            end = first + 1; // of the character that begins at `first`
            while (end < int(text.size()) && !result.units[size_t(end)].isStart) ++end;
            while (face + 1 < faces.size() && faces[face + 1].first <= first) ++face;
            const Font* next = PickFont(fonts, first, end, faces[face]);
            if (next != font) {
                ShapeRun(font, rowStart, first);
                font = next;
                rowStart = first;
            }
            if (end - first > MaxUnitsPerCharacter) { // the rest of the character isn't shown
                ShapeRun(font, rowStart, first + MaxUnitsPerCharacter);
                rowStart = end;
            }
        }
        ShapeRun(font, rowStart, int(text.size()));
    }

private:
    void FindUnits() {
        static std::vector<uint8_t> starts;
        static std::u32string letters; // the first code point of each character, which determines the breaks
        static std::vector<char> breaks;
        [[maybe_unused]] static const bool isReady = [] {
            init_linebreak();
            return true;
        }();

        Utf16::FindClusters(text, starts);
        letters.clear();
        for (size_t at = 0; at < text.size();) {
            const bool isStart = starts[at];
            const char32_t letter = Utf16::Next(text, at);
            if (isStart) letters += ForBreaking(letter);
        }
        breaks.resize(letters.size());
        set_linebreaks_utf32(reinterpret_cast<const utf32_t*>(letters.data()), letters.size(),
                             FontSet::Language().c_str(), breaks.data());

        result.units.resize(text.size());
        size_t character = 0;
        for (size_t i = 0; i < text.size(); ++i) {
            constexpr char16_t WideBlank = 0x3000; // as wide as a Chinese character
            const bool isBlank = text[i] == ' ' || text[i] == '\t' || text[i] == WideBlank;
            const bool isLast = i + 1 == text.size() || starts[i + 1];
            const bool mayBreak = isLast && breaks[character] <= LINEBREAK_ALLOWBREAK;
            result.units[i] = {
                .width = 0, .isStart = starts[i] != 0, .isBlank = isBlank, .mayBreak = mayBreak};
            if (isLast) ++character;
        }
    }

    /// Returns the code point to pass to the line-breaking library. Lines may break before and after
    /// pictures, as with Chinese characters. The original code points of flags, and U+FFFF, would
    /// crash the library.
    static char32_t ForBreaking(char32_t letter) {
        const bool isPicture = letter == Markup::SpriteMark || (letter >= 0x1F000 && letter < 0x20000);
        return isPicture ? U'\u4E00' : letter == 0xFFFF ? U'\uFFFD' : letter;
    }

    /// Returns the font for a character; null for those without glyphs: tabs, control
    /// characters and pictures.
    const Font* PickFont(const FontSet& fonts, int first, int end, const ShapedText::FaceRun& face) {
        const char16_t unit = text[size_t(first)];
        ShapedText::Unit& info = result.units[size_t(first)];
        if (unit == Markup::SpriteMark) info.width = 1;
        if (unit == '\t') info.width = TabWidth;
        if (unit == Markup::SpriteMark || unit < ' ') return nullptr;
        cluster.clear();
        for (size_t at = size_t(first); at < size_t(end);) cluster += Utf16::Next(text, at);
        return &fonts.GetFontFor(cluster, {.bold = face.bold, .italic = face.italic});
    }

    void ShapeRun(const Font* font, int first, int end) {
        if (!font || first == end) return;
        static hb_buffer_t* buffer = hb_buffer_create();
        hb_buffer_clear_contents(buffer);
        hb_buffer_add_utf16(buffer, reinterpret_cast<const uint16_t*>(text.data()), int(text.size()),
                            unsigned(first), end - first);
        // Everything is written from left to right, so that positions ascend, whatever a
        // player's name contains.
        hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
        hb_buffer_set_language(buffer, hb_language_from_string(FontSet::Language().c_str(), -1));
        hb_buffer_guess_segment_properties(buffer);
        hb_shape(font->GetShapingFont(), buffer, nullptr, 0);

        unsigned count = 0;
        const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, nullptr);
        // Glyphs are placed relative to the character to which they belong, so `width` starts at 0 for each
        // character. A ligature belongs to the first of its characters.
        int unit = first;
        float width = 0;
        for (unsigned i = 0; i < count; ++i) {
            const int start = FindCharacterStart(unit, int(infos[i].cluster));
            if (start != unit) {
                SetWidths(width, unit, start);
                unit = start;
                width = 0;
            }
            result.glyphs.push_back({.font = font,
                                     .index = infos[i].codepoint,
                                     .unit = unit,
                                     .x = width + float(places[i].x_offset) / Em,
                                     .y = float(places[i].y_offset) / Em});
            width += float(places[i].x_advance) / Em;
        }
        SetWidths(width, unit, end);
    }

    /// Returns the start of the character that contains the unit `at`, but at least `from`. A glyph may start
    /// inside a character, as in an emoji that the font can't combine.
    int FindCharacterStart(int from, int at) const {
        while (at > from && !result.units[size_t(at)].isStart) --at;
        return at;
    }

    /// If a glyph stands for several characters, as for "fi", each of them gets the same width.
    void SetWidths(float width, int first, int end) {
        int characters = 0;
        for (int i = first; i < end; ++i) {
            if (result.units[size_t(i)].isStart) ++characters;
        }
        for (int i = first; i < end; ++i) {
            if (result.units[size_t(i)].isStart) result.units[size_t(i)].width = width / float(characters);
        }
    }

    std::u16string_view text;
    ShapedText& result;
    std::u32string cluster;
};

} // namespace

std::shared_ptr<const ShapedText> ShapedText::Get(const FontSet& fonts, std::u16string_view text,
                                                  std::span<const FaceRun> faces) {
    static Cache cache;
    static std::u16string key;
    MakeKey(fonts, text, faces, key);
    if (const auto* known = cache.Find(key)) return *known;
    auto shaped = std::make_shared<ShapedText>();
    if (!text.empty()) Shaper(text, *shaped).Run(fonts, faces);
    return cache.Add(key, std::move(shaped));
}
