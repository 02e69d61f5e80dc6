/*
 * Turns XML clips into Clip objects and keeps the packaged ones in a map by path, so that all
 * users of a path share one clip. Clip::Get fetches the text and hands it to Clip::Read, which
 * runs a ClipReader. The reader reports problems as exceptions, which Read logs and turns into
 * null. Keys and events are collected in file order and sorted at the end, so the file may list
 * them in any order.
 */
#include "engine/animation/Clip.h"

#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"

#include <map>
#include <pugixml.hpp>

namespace {

/// Lets layouts refer to clips by path.
const TextForm<std::shared_ptr<const Clip>> clipText(
    [](void* value, std::string_view path) {
        auto& clip = *static_cast<std::shared_ptr<const Clip>*>(value);
        clip = path.empty() ? nullptr : Clip::Get(std::string(path));
        // An empty path is valid and means no clip. Any other path fails if its clip can't be
        // loaded.
        return path.empty() || clip;
    },
    [](const void* value) {
        const auto& clip = *static_cast<const std::shared_ptr<const Clip>*>(value);
        return clip ? clip->name : std::string();
    });

/// Converts "fill-amount" to "fillAmount", as layouts do.
std::string FieldName(std::string_view attribute) {
    std::string name;
    for (const char c : attribute) {
        const bool isAfterHyphen = !name.empty() && name.back() == '-';
        if (isAfterHyphen) { // replaces the hyphen
            name.back() = static_cast<char>(std::toupper(c));
        } else {
            name += c;
        }
    }
    return name;
}

// Keeps only a view of the text and a reference to the clip, so both must outlive it. It throws at
// the first problem and may leave the clip half filled.
class ClipReader {
public:
    ClipReader(std::string_view xml, Clip& read)
        : text(xml)
        , clip(read) {}

    void Read() {
        pugi::xml_document document;
        const auto result = document.load_buffer(text.data(), text.size());
        if (!result) Refuse(result.offset, result.description());
        const pugi::xml_node root = document.child("clip");
        if (!root) Refuse(0, "the root element must be <clip>");
        for (const pugi::xml_node& object : root.children("object")) {
            for (const pugi::xml_node& key : object.children("key"))
                AddKey(object.attribute("path").value(), key);
        }
        for (const pugi::xml_node& event : root.children("event")) {
            clip.events.push_back({.time = ReadTime(event),
                                   .object = event.attribute("object").value(),
                                   .operation = event.attribute("call").value(),
                                   .argument = event.attribute("with").value()});
        }
        const auto byTime = [](const auto& a, const auto& b) { return a.time < b.time; };
        // The sort is stable, so events with equal times are raised in the order of the file.
        std::stable_sort(clip.events.begin(), clip.events.end(), byTime);
        for (Clip::Track& track : clip.tracks) std::stable_sort(track.keys.begin(), track.keys.end(), byTime);
        // Must come after all calls of ReadTime, which raise the length to the latest time. With a
        // last key at 0.5, the length is 0.5, or 0.8 if the attribute says so.
        if (root.attribute("length")) clip.length = ReadNumber(root, "length");
    }

private:
    [[noreturn]] void Refuse(std::ptrdiff_t offset, const std::string& reason) const {
        const auto end = text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text));
        throw std::runtime_error(fmt::format("line {}: {}", std::count(text.begin(), end, '\n') + 1, reason));
    }

    float ReadNumber(const pugi::xml_node& node, const char* name) const {
        float number = 0;
        // The range is tested in negated form so that NaN, which fails both comparisons, is
        // refused too.
        if (!TypeOf<float>().FromText(&number, node.attribute(name).value()) ||
            !(number >= 0 && number < 1e5f))
            Refuse(node.offset_debug(), fmt::format("{} must be a number of seconds", name));
        return number;
    }

    /// Also makes the clip at least this long. A `length` attribute overrides that.
    float ReadTime(const pugi::xml_node& node) {
        const float time = ReadNumber(node, "at");
        clip.length = std::max(clip.length, time);
        return time;
    }

    // Splits one element into a key per attribute, all with the same time and ease. A key with
    // `scale` and `color` adds to two tracks.
    void AddKey(const std::string& object, const pugi::xml_node& node) {
        Clip::Key key = {.time = ReadTime(node)};
        if (const pugi::xml_attribute name = node.attribute("ease")) {
            const auto ease = ParseEnum<Ease>(name.value());
            if (!ease) Refuse(node.offset_debug(), fmt::format("unknown ease {}", name.value()));
            key.ease = *ease;
        }
        for (const pugi::xml_attribute& attribute : node.attributes()) {
            const std::string_view name = attribute.name();
            if (name == "at" || name == "ease") continue;
            key.value = attribute.value();
            FindTrack(object, FieldName(name)).keys.push_back(key);
        }
    }

    // Creates the track on first use, just before its first key is added, so no track stays empty.
    // The reference is only good until the next new track, since the vector may move its elements.
    Clip::Track& FindTrack(const std::string& object, const std::string& field) {
        for (Clip::Track& track : clip.tracks) {
            if (track.object == object && track.field == field) return track;
        }
        return clip.tracks.emplace_back(Clip::Track{.object = object, .field = field, .keys = {}});
    }

    std::string_view text;
    Clip& clip;
};

} // namespace

std::shared_ptr<const Clip> Clip::Read(std::string_view text, const std::string& name) {
    auto clip = std::make_shared<Clip>();
    clip->name = name;
    try {
        ClipReader(text, *clip).Read();
        return clip;
    } catch (const std::runtime_error& reason) {
        Log::Error("Can't read clip {}: {}", name, reason.what());
        return nullptr;
    }
}

std::shared_ptr<const Clip> Clip::Get(const std::string& path) {
    static std::map<std::string, std::shared_ptr<const Clip>> known;
    // A new path gets a null entry, which stays null if reading fails. The next call then tries
    // again.
    auto& clip = known[path];
    if (clip) return clip;
    const auto text = Resources::Read(path + ".clip");
    if (!text) {
        Log::Error("Clip {} not found", path);
        return nullptr;
    }
    clip = Read(*text, path);
    return clip;
}
