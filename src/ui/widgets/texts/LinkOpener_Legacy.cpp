#include "ui/widgets/texts/LinkOpener_Legacy.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Letters.h"
#include "engine/data/Regex.h"
#include "engine/text/Utf16.h"
#include "ui/widgets/texts/Text.h"

REFLECT(LinkOpener_Legacy, LinkOpener) {
    OPTIONAL(target);
    FIELDS(urlPatterns, overrideHandler);
}

void LinkOpener_Legacy::OnCreated() {
    if (!target) target = GetComponentInChildren<Text>();
    if (target) target->isPointerTarget = true;
}

void LinkOpener_Legacy::OnFirstFrame() {
    if (!target) return;
    if (target->Get<&TextStyle::markup>())
        Log::Error("LinkOpener: can not work well with RichText. Should use CloneToDecorateText!");
    magnitude = target->Get<&TextStyle::size>() * 5 / 3;
}

void LinkOpener_Legacy::OnPointerClick(const PointerEvent& event) {
    const std::string link = target ? FindLink(target->GetPlace(event)) : std::string();
    if (link.empty()) return PassToParent(event);
    Log::Info("URL clicked: {}", link);
    if (overrideHandler) {
        handler(link);
    } else {
        GotoPath(link);
    }
}

static std::vector<Regex::Match> FindAll(const std::vector<std::string>& patterns, const std::string& text) {
    std::vector<Regex::Match> all;
    for (const std::string& pattern : patterns) {
        const std::vector<Regex::Match> matches = Regex(pattern).FindAll(text);
        all.insert(all.end(), matches.begin(), matches.end());
    }
    return all;
}

std::string LinkOpener_Legacy::FindLink(Vec2 place) const {
    const Rect area = Rect::FromCorners({}, target->GetRectTransform()->GetSize());
    if (!area.Contains(place)) return {};

    // CloneToDecorateText may have added a copy, which is then the last one. Its layout contains no tags.
    const TextLayout& layout = target->GetComponentsInChildren<Text>().back()->GetLayout();
    const std::string text = Utf16::ToUtf8(layout.Text());
    const std::vector<Regex::Match> links = FindAll(urlPatterns, text);
    // `behind` is the number of characters after a link that still belong to it.
    const auto linkAt = [&](int character, std::size_t behind) -> std::string {
        if (character < 0) return {};
        const std::size_t at = Letters::Utf16ToByteOffset(text, static_cast<std::size_t>(character));
        for (const Regex::Match& link : links) {
            const std::size_t end = link.position + link.Text().size() + behind;
            if (link.position <= at && at < end) return std::string(link.Text());
        }
        return {};
    };
    const std::string touched = linkAt(layout.Lines().CharacterAt(place), 0);
    if (!touched.empty()) return touched;
    // FindNearCharacter compares the characters' left edges. The right edge of a link is the left edge of the
    // character behind it, so that one counts, too.
    return linkAt(FindNearCharacter(layout.Lines(), place), 1);
}

int LinkOpener_Legacy::FindNearCharacter(const TextLines& lines, Vec2 place) const {
    for (const TextLine& line : lines) {
        for (int i = line.first; i < line.end; ++i) {
            if ((place - Vec2{lines.CaretAt(i).x, line.top}).Length() < magnitude) return i;
        }
    }
    return -1;
}
