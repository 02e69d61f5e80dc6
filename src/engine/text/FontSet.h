#pragma once

#include "engine/text/Font.h"

#include <string>
#include <string_view>

struct FontStyle {
    bool bold = false;
    bool italic = false;
};

/// The fonts in which a text is written: a family with its bold and italic faces, and behind it the fonts for
/// what the family lacks, such as Chinese or emoji. Packaged files ("fonts/Name-Bold.ttf") come before those
/// of the system; a file is opened when a text first needs it. A text's style points to one.
class FontSet {
public:
    /// The set whose family is called so; an empty name means the client's usual one. It stays for the whole
    /// run.
    static const FontSet& Named(std::string_view family);

    /// The player's language ("en", "es", "zh", "ja", "vi"): Chinese and Japanese draw the same characters
    /// differently. Texts follow when they are next laid out.
    static void SetLanguage(std::string_view code);
    static const std::string& Language();

    const Font& GetFont(FontStyle style = {}) const;
    /// The first font that can show the whole cluster, else one that can show its first character.
    const Font& GetFontFor(std::u32string_view cluster, FontStyle style = {}) const;

private:
    struct Family;
    explicit FontSet(Family& family)
        : own(family) {}

    Family& own;
};
