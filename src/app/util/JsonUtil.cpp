/*
 * Reads values from JSON whose types may vary, such as a number sent as text. Most getters turn
 * the value into text with TextOf and parse that, falling back to `otherwise` if it doesn't fit.
 * The remaining functions check the outermost type of a JSON text, decode the payload of a token,
 * and supply a converter for writing records.
 */
#include "app/util/JsonUtil.h"

#include "engine/core/Colors.h"
#include "engine/data/Base64.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"

namespace JsonUtil {

namespace {

std::string TextOf(const Json& value) {
    if (value.IsText()) return value.Text();
    if (value.IsNull()) return "";
    // GetBool compares in lower case, so these capitals don't matter to it.
    if (value.IsBool()) return value.Bool() ? "True" : "False";
    return value.ToText();
}

/// Parses the number that starts at the first character that is one of `starts`.
template <class T>
T GetNumber(const Json& value, std::string_view starts, T otherwise) {
    if (value.IsNone()) return otherwise;
    const std::string text = TextOf(value);
    // Skips what stands before the number: "Lv 12" is parsed from "12". A text without any of
    // these characters, such as "True", gives `otherwise`.
    const std::size_t begin = text.find_first_of(starts);
    if (begin == std::string::npos) return otherwise;
    return NumberText::Parse<T>(std::string_view(text).substr(begin)).value_or(otherwise);
}

} // namespace

std::string GetString(const Json& object, std::string_view key, std::string_view otherwise) {
    const Json& value = object[key];
    return value.IsAbsent() ? std::string(otherwise) : TextOf(value);
}

int GetInt(const Json& object, std::string_view key, int otherwise) {
    return GetNumber(object[key], "0123456789-", otherwise);
}

std::int64_t GetLong(const Json& object, std::string_view key, std::int64_t otherwise) {
    return GetNumber(object[key], "0123456789-", otherwise);
}

float GetFloat(const Json& object, std::string_view key, float otherwise) {
    // With the point among the starts, ".5" is read from the point and not as 5.
    return GetNumber(object[key], "0123456789-.", otherwise);
}

bool GetBool(const Json& object, std::string_view key, bool otherwise) {
    const Json& value = object[key];
    // Numbers have to be handled here, because the text "1" is neither "true" nor "false" and
    // gives `otherwise`.
    if (value.IsNumber()) return value.Number() != 0;
    const std::string text = Letters::Lower(Letters::Trim(TextOf(value)));
    if (text == "true") return true;
    if (text == "false") return false;
    return otherwise;
}

Color GetColor(const Json& object, std::string_view key, const Color& otherwise) {
    Color color = otherwise;
    const std::string digits = GetString(object, key);
    // Expects six digits without "#", which is added for Read. "ff0000" is read as "#ff0000", but
    // a text that already has the "#" is seven long and leaves `otherwise`.
    if (digits.size() == 6) Colors::Read("#" + digits, color);
    return color;
}

std::span<const JsonRecord::Converter> EmptyTextsAsNull() {
    const auto write = [](const void* value) {
        const auto& text = *static_cast<const std::string*>(value);
        return text.empty() ? Json(nullptr) : Json(text);
    };
    // The returned span points to this converter, so it has to be static to outlive the call. Its
    // `type` must stay std::string, to which `write` casts the untyped pointer.
    static const JsonRecord::Converter converter{.type = TypeOf<std::string>(), .write = write};
    return {&converter, 1};
}

bool IsValidJson(std::string_view text) {
    return Json::Parse(text).IsObject();
}

bool IsValidJsonArray(std::string_view text) {
    return Json::Parse(text).IsList();
}

Json DecodeTokenPayload(std::string_view token) {
    const auto parts = Letters::Split(token, '.');
    // A token has three parts separated by dots, and the middle one holds the payload in Base64.
    // Fewer parts, or a payload that isn't an object, give an empty Json.
    if (parts.size() < 3) return {};
    const Json payload = Json::Parse(Base64::Decode(parts[1]).value_or(""));
    return payload.IsObject() ? payload : Json();
}

} // namespace JsonUtil
