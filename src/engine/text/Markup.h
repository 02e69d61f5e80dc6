#pragma once

#include "engine/core/Math.h"
#include "engine/text/TextStyle.h"

#include <array>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// Reads a text with tags into plain text and the looks of its parts:
///
///     <b> <i> <u>   <color=yellow> <color="#57D026"> <#57D026FF>   <alpha=#80>   <align=center>
///     <size=24> <size=120%>   <link="id">   <sprite name="coin"> <sprite=3>   <br>
///
/// A closing tag brings back what was before; a tag left open holds to the end. What is no such tag is text.
class Markup {
public:
    /// The look from one position to the start of the next run.
    struct Run {
        int first = 0; ///< in 16-bit units of the plain text
        bool bold = false;
        bool italic = false;
        bool underline = false;
        float size = 0;  ///< 0: the text's own size
        float scale = 1; ///< times that size
        std::optional<Color> color;
        std::optional<float> alpha;
        std::optional<TextAlign> align;
        int link = -1;   ///< index in Links
        int sprite = -1; ///< index in Sprites; such a run is one placeholder, SpriteMark, long

        bool operator==(const Run&) const = default;
    };
    static constexpr char16_t SpriteMark = 0xFFFC;

    /// With `tags` off the whole source is text.
    void Parse(std::string_view source, bool tags);

    const std::u16string& Text() const { return text; }
    /// In order, the first at 0; never empty.
    std::span<const Run> Runs() const { return runs; }
    const std::vector<std::string>& Links() const { return links; }
    /// Names, or numbers as they were written.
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
    std::array<std::vector<Run>, 8> opened; ///< for each kind of tag, the looks that its closing brings back
};
