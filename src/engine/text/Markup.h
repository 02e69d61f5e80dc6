#pragma once

#include "engine/core/Math.h"
#include "engine/text/TextStyle.h"

#include <array>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// Converts a text with tags to plain text and the styles of its parts:
///
///     <b> <i> <u>   <color=yellow> <color="#57D026"> <#57D026FF>   <alpha=#80>   <align=center>
///     <size=24> <size=120%>   <link="id">   <sprite name="coin"> <sprite=3>   <br>
///
/// A closing tag restores the style before its opening tag. A tag that isn't closed applies up to the end.
/// Everything else is text, even if it looks like a tag.
class Markup {
public:
    /// The style from one position to the start of the next run.
    struct Run {
        int first = 0; ///< in 16-bit units of the plain text
        bool bold = false;
        bool italic = false;
        bool underline = false;
        float size = 0;  ///< 0 for the text's own size
        float scale = 1; ///< factor for the text's own size
        std::optional<Color> color;
        std::optional<float> alpha;
        std::optional<TextAlign> align;
        int link = -1;   ///< index in Links
        int sprite = -1; ///< index in Sprites; the run then consists of one placeholder, SpriteMark

        bool operator==(const Run&) const = default;
    };
    static constexpr char16_t SpriteMark = 0xFFFC;

    /// If `tags` is false, the whole source is text.
    void Parse(std::string_view source, bool tags);

    const std::u16string& Text() const { return text; }
    /// In order, starting at position 0; never empty.
    std::span<const Run> Runs() const { return runs; }
    const std::vector<std::string>& Links() const { return links; }
    /// Names, or numbers as written in the text.
    const std::vector<std::string>& Sprites() const { return sprites; }

private:
    void AddText(std::string_view utf8);
    void AddSprite(std::string_view name);
    bool ReadTag(std::string_view tag);
    bool Open(std::string_view name, std::string_view value);
    bool Close(std::string_view name);
    void StartRun(Run look);

    std::u16string text;
    std::vector<Run> runs;
    std::vector<std::string> links;
    std::vector<std::string> sprites;
    std::array<std::vector<Run>, 8> opened; ///< for each kind of tag, the styles that closing tags restore
};
