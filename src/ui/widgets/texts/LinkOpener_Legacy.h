#pragma once

#include "engine/core/Math.h"
#include "ui/widgets/texts/LinkOpener.h"

#include <vector>

class Text;
class TextLines;

/// Opens what looks like a link in a plain text: web addresses, and players and creatures that are mentioned
/// as "@Name#id".
class LinkOpener_Legacy : public LinkOpener {
public:
    /// The first on the object or below it when unset.
    Ref<Text> target;
    /// How far beside a link a finger may come down; set by the size of the letters.
    float magnitude = 100;
    /// What links look like. The first that fits the place counts.
    std::vector<std::string> urlPatterns = {R"(http[s]?://[^\s]+)", R"(@[^#\s]+#[\w-]+)"};
    /// Whether links go to the handler instead of being opened.
    bool overrideHandler = false;
    Callback<const std::string&> handler;

    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnCreated() override;
    void OnFirstFrame() override;

private:
    /// Nothing when there is none.
    std::string FindLink(Vec2 place) const;
    /// The first character within reach, in 16-bit units; -1 without any.
    int FindNearCharacter(const TextLines& lines, Vec2 place) const;
};
