#include "engine/animation/SkeletonReader.h"

#include "engine/animation/SkeletonPose.h"
#include "engine/core/Colors.h"
#include "engine/data/NumberText.h"

namespace {

/// Reads one key of a timeline and remembers whether all of it was valid.
class KeyReader {
public:
    explicit KeyReader(const Json& key)
        : json(key) {}

    float Number(std::string_view name, float otherwise = 0) {
        const Json& value = json[name];
        if (value.IsNone()) return otherwise;
        const double number = value.Number(NAN);
        const bool fits = std::abs(number) <= 1e7;
        if (!fits) isValid = false;
        return fits ? static_cast<float>(number) : otherwise;
    }

    /// Reads eight hexadecimal digits, RRGGBBAA.
    Color ReadColor(std::string_view name) {
        Color color;
        const std::string& digits = json[name].Text();
        const bool isColor = digits.size() == 8 && Colors::Read('#' + digits, color);
        if (!isColor) isValid = false;
        return color;
    }

    /// Reads how the value changes until the next key. "curve" is "stepped" or the first number of a Bézier
    /// curve, possibly as a string. The other three numbers are in "c2", "c3" and "c4".
    Curve ReadCurve() {
        const Json& curve = json["curve"];
        if (curve.IsNone() || (curve.IsText() && curve.Text().empty())) return {};
        const auto c1 = curve.IsText() ? NumberText::Parse<double>(curve.Text()) : curve.Number();
        if (!c1) return {.kind = Curve::Kind::Stepped}; // the text isn't a number but "stepped"
        const auto clamped = [](double x) { return static_cast<float>(std::clamp(x, 0., 1.)); };
        return {.kind = Curve::Kind::Bezier,
                .first = {clamped(*c1), Number("c2")},
                .second = {clamped(Number("c3", 1)), Number("c4", 1)}};
    }

    const Json& json;
    bool isValid = true;
};

/// Returns false, and keeps the keys read so far, if a key is invalid or earlier than the one before.
template <class Value, class F>
bool ReadTimeline(const Json& keys, Timeline<Value>& timeline, F readValue) {
    for (const Json& item : keys.Items()) {
        KeyReader key(item);
        typename Timeline<Value>::Key read = {
            .time = key.Number("time"), .value = readValue(key), .curve = key.ReadCurve()};
        if (!key.isValid) return false;
        const bool isInOrder = timeline.Add(std::move(read));
        if (!isInOrder) return false;
    }
    return true;
}

bool ReadPairs(const Json& keys, Timeline<Vec2>& timeline, float otherwise) {
    return ReadTimeline(keys, timeline, [&](KeyReader& key) {
        return Vec2{key.Number("x", otherwise), key.Number("y", otherwise)};
    });
}

bool ReadValue(const Json& json, SampleAnimationBoneData& bone) {
    // From key to key, a bone turns the shorter way.
    float angle = 0;
    const bool isRotationValid = ReadTimeline(json["rotate"], bone.rotate, [&](KeyReader& key) {
        angle += WrapDegrees(key.Number("angle") - angle);
        return angle;
    });
    // Missing coordinates have the value that changes nothing.
    const bool isTranslationValid = ReadPairs(json["translate"], bone.translate, 0);
    const bool isScaleValid = ReadPairs(json["scale"], bone.scale, 1);
    const bool isShearValid = ReadPairs(json["shear"], bone.shear, 0);
    return isRotationValid && isTranslationValid && isScaleValid && isShearValid;
}

bool ReadValue(const Json& json, SampleAnimationSlotData& slot) {
    const bool shows = ReadTimeline(json["attachment"], slot.attachment,
                                    [](KeyReader& key) { return key.json["name"].Text(); });
    const bool tints =
        ReadTimeline(json["color"], slot.color, [](KeyReader& key) { return key.ReadColor("color"); });
    return shows && tints;
}

bool ReadValue(const Json& json, Timeline<float>& mix) {
    return ReadTimeline(json, mix, [](KeyReader& key) { return std::clamp(key.Number("mix", 1), 0.f, 1.f); });
}

template <class T>
JsonRecord::Converter SharedConverter() {
    return {TypeOf<std::shared_ptr<const T>>(), [](void* value, const Json& json) {
                auto read = std::make_shared<T>();
                const bool fits = ReadValue(json, *read);
                *static_cast<std::shared_ptr<const T>*>(value) = std::move(read);
                return fits;
            }};
}

bool ReadSlotColor(void* value, const Json& json) {
    if (json.IsNone() || json == "") return true;
    const Json wrapped{{"color", json}};
    KeyReader reader(wrapped);
    *static_cast<Color*>(value) = reader.ReadColor("color");
    return reader.isValid;
}

} // namespace

const JsonRecord::ReadRules& SkeletonReader::Rules() {
    static const JsonRecord::Converter converters[] = {
        SharedConverter<SampleAnimationBoneData>(),
        SharedConverter<SampleAnimationSlotData>(),
        SharedConverter<Timeline<float>>(),
        {TypeOf<Color>(), &ReadSlotColor},
    };
    static const JsonRecord::ReadRules rules = {.converters = converters};
    return rules;
}

std::optional<SampleSkeletonData> SkeletonReader::Read(std::string_view text) {
    return JsonRecord::Read<SampleSkeletonData>(text, Rules());
}
