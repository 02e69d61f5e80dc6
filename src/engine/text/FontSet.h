#pragma once

#include "engine/text/Font.h"

#include <string>
#include <string_view>

struct FontStyle {
    bool bold = false;
    bool italic = false;
};

/// The fonts of a text: a family with its bold and italic faces, and fallbacks for what the family lacks,
/// such as Chinese or emoji. Packaged files ("fonts/Name-Bold.ttf") take precedence over the system's. A file
/// is opened when a text first needs it. TextStyle refers to a set.
class FontSet {
public:
    /// Returns the set for a font family; an empty name means the client's default font. Sets
    /// are never destroyed.
    static const FontSet& Named(std::string_view family);

    /// Sets the player's language ("en", "es", "zh", "ja", "vi"), because Chinese and Japanese draw the same
    /// characters differently. Texts adapt when they are next laid out.
    static void SetLanguage(std::string_view code);
    static const std::string& Language();

    const Font& GetFont(FontStyle style = {}) const;
    /// Returns the first font that can show the whole cluster, or else one that can show its first character.
    const Font& GetFontFor(std::u32string_view cluster, FontStyle style = {}) const;

private:
    struct Family;
    explicit FontSet(Family& family)
        : own(family) {}

    Family& own;
};
