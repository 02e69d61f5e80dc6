/*
 * Turns a JSON text or a Json tree into the same kind of calls on a receiver. For a text, Handler
 * stands between the Boost.JSON parser and the receiver: it collects split pieces in earlierParts
 * and passes on each key or scalar as a whole. The calls happen during parsing, so a receiver has
 * already got the valid start when an error turns up. A tree is walked recursively, without
 * Handler.
 */
#include "engine/data/JsonEvents.h"

#include "engine/data/NumberText.h"

#include <algorithm>
#include <boost/json/basic_parser_impl.hpp>

namespace {

namespace json = boost::json;
using boost::system::error_code;

/// Text that is nested more deeply is refused, since it could exhaust the stack.
constexpr std::size_t MaxDepth = 100;

/// Passes on what the parser finds. The parser may split texts, keys and numbers. It passes all parts but the
/// last to the functions ending in "_part".
struct Handler {
    // The parser requires these limits from its handler. SIZE_MAX lifts them, so only the nesting
    // is bounded, by MaxDepth.
    static constexpr std::size_t max_array_size = SIZE_MAX;
    static constexpr std::size_t max_object_size = SIZE_MAX;
    static constexpr std::size_t max_string_size = SIZE_MAX;
    static constexpr std::size_t max_key_size = SIZE_MAX;

    JsonEvents& to;
    std::string earlierParts;

    // The result may point into earlierParts, so that may only be cleared once the receiver has
    // used the result.
    std::string_view Join(std::string_view lastPart) {
        if (earlierParts.empty()) return lastPart;
        return earlierParts.append(lastPart);
    }
    bool AddPart(std::string_view part) {
        earlierParts += part;
        return true;
    }
    // Clearing also drops digits that on_number_part collected for an integer. on_int64 doesn't
    // read them, and they would otherwise end up in front of the next text or key.
    bool EmitScalar(const JsonEvents::Scalar& scalar) {
        to.OnScalar(scalar);
        earlierParts.clear();
        return true;
    }

    bool on_document_begin(error_code&) { return true; }
    bool on_document_end(error_code&) { return true; }
    bool on_array_begin(error_code&) {
        to.OnListBegin();
        return true;
    }
    bool on_array_end(std::size_t, error_code&) {
        to.OnListEnd();
        return true;
    }
    bool on_object_begin(error_code&) {
        to.OnObjectBegin();
        return true;
    }
    bool on_object_end(std::size_t, error_code&) {
        to.OnObjectEnd();
        return true;
    }
    bool on_key_part(std::string_view part, std::size_t, error_code&) { return AddPart(part); }
    bool on_key(std::string_view last, std::size_t, error_code&) {
        to.OnKey(Join(last));
        earlierParts.clear();
        return true;
    }
    bool on_string_part(std::string_view part, std::size_t, error_code&) { return AddPart(part); }
    bool on_string(std::string_view last, std::size_t, error_code&) { return EmitScalar(Join(last)); }
    bool on_number_part(std::string_view part, error_code&) { return AddPart(part); }
    bool on_int64(std::int64_t number, std::string_view, error_code&) { return EmitScalar(number); }
    bool on_uint64(std::uint64_t number, std::string_view, error_code&) { return EmitScalar(number); }
    // A number beyond the range of double, such as 1e400, makes NumberText::Parse fail, so the
    // parser's result is used.
    bool on_double(double rough, std::string_view last, error_code&) {
        // The parser's own result may be wrong in the last digit.
        return EmitScalar(NumberText::Parse<double>(Join(last)).value_or(rough));
    }
    bool on_bool(bool value, error_code&) { return EmitScalar(value); }
    bool on_null(error_code&) { return EmitScalar(nullptr); }
    bool on_comment_part(std::string_view, error_code&) { return true; }
    bool on_comment(std::string_view, error_code&) { return true; }
};

std::string Describe(const error_code& code, std::string_view before) {
    const auto line = 1 + std::count(before.begin(), before.end(), '\n');
    const std::size_t column = before.size() - (before.rfind('\n') + 1) + 1;
    return code.message() + " in line " + std::to_string(line) + ", column " + std::to_string(column);
}

} // namespace

bool JsonEvents::Parse(std::string_view text, JsonEvents& to, std::string* error) {
    json::parse_options options;
    options.max_depth = MaxDepth;
    json::basic_parser<Handler> parser(options, Handler{.to = to, .earlierParts = {}});
    error_code code;
    constexpr bool HasMore = false;
    const std::size_t read = parser.write_some(HasMore, text.data(), text.size(), code);
    // write_some stops without an error after one complete value, so further text, as in "1 2",
    // has to be detected here.
    if (!code && read < text.size()) code = json::error::extra_data;
    if (code && error) *error = Describe(code, text.substr(0, read));
    return !code;
}

void JsonEvents::Emit(const Json& json, JsonEvents& to) {
    switch (json.GetKind()) {
    case Json::Kind::Absent:
    case Json::Kind::Null:
        return to.OnScalar(nullptr);
    case Json::Kind::Bool:
        return to.OnScalar(json.Bool());
    case Json::Kind::Integer:
        return to.OnScalar(json.Integer());
    case Json::Kind::Unsigned:
        return to.OnScalar(json.Unsigned());
    case Json::Kind::Float:
        return to.OnScalar(json.Number());
    case Json::Kind::Text:
        return to.OnScalar(std::string_view(json.Text()));
    case Json::Kind::List:
        to.OnListBegin();
        for (const Json& item : json.Items()) Emit(item, to);
        return to.OnListEnd();
    case Json::Kind::Object:
        to.OnObjectBegin();
        for (const auto& [key, member] : json.Members()) {
            // This comes before OnKey, since each key needs a value after it. In a list, an absent
            // value is passed as null instead.
            if (member.IsAbsent()) continue;
            to.OnKey(key);
            Emit(member, to);
        }
        return to.OnObjectEnd();
    }
}
