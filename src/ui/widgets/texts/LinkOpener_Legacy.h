#pragma once

#include "engine/core/Math.h"
#include "ui/widgets/texts/LinkOpener.h"

#include <vector>

class Text;
class TextLines;

/// Opens the links in a plain text: web addresses, and mentions of players and creatures, such as "@Name#id".
class LinkOpener_Legacy : public LinkOpener {
public:
    /// By default, the first one on the object or below it.
    Ref<Text> target;
    /// How far beside a link a tap can be and still open it. Calculated from the font size.
    float magnitude = 100;
    /// Regular expressions for links. If several match at the tapped position, the first one is used.
    std::vector<std::string> urlPatterns = {R"(http[s]?://[^\s]+)", R"(@[^#\s]+#[\w-]+)"};
    /// Whether links are passed to `handler` instead of being opened.
    bool overrideHandler = false;
    Callback<const std::string&> handler;

    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnCreated() override;
    void OnFirstFrame() override;

private:
    /// Returns the link at this position, or an empty string.
    std::string FindLink(Vec2 place) const;
    /// Returns the index of the first character within `magnitude`, in UTF-16 units; -1 if there is none.
    int FindNearCharacter(const TextLines& lines, Vec2 place) const;
};
