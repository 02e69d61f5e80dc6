/*
 * Parses the text of a contract function into a name and a tree of parameters, and writes it back
 * in the form that gets hashed. Parse splits off the inputs, ParseList cuts them at commas, and
 * ParseParameter reads each piece, calling ParseList again for tuples. Format walks the same tree
 * recursively.
 */
#include "app/chain/AbiSignature.h"

#include "engine/data/Letters.h"
#include "engine/data/Regex.h"

#include <stdexcept>

namespace {

// Declared ahead because it and ParseParameter call each other.
std::vector<AbiParameter> ParseList(std::string_view text);

AbiParameter ParseParameter(std::string_view text) {
    // Matches texts such as "uint256[] amounts" and "(address,uint256) order".
    static const Regex format(
        R"(^(?:(?:tuple)?\((.*)\)|([a-z]+[0-9]*))((?:\[\])*)(?:\s*([A-Za-z0-9_$]+))?$)");
    const auto found = format.Find(Letters::Trim(text));
    if (!found) throw std::invalid_argument("Invalid parameter format");

    const std::string_view tupleMembers = found->groups[1];
    const std::string_view plainType = found->groups[2];
    const std::string_view brackets = found->groups[3];
    const std::string_view name = found->groups[4];
    // The pattern matches either a tuple or a plain type, and a plain type has at least one
    // letter. So an empty group means a tuple, even one without members.
    const bool isTuple = plainType.empty();
    return {.type = std::string(isTuple ? "tuple" : plainType).append(brackets),
            .name = std::string(name),
            .components = isTuple ? ParseList(tupleMembers) : std::vector<AbiParameter>()};
}

std::vector<AbiParameter> ParseList(std::string_view text) {
    std::vector<AbiParameter> list;
    if (text.empty()) return list;
    int depth = 0;
    std::size_t start = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '(') ++depth;
        if (text[i] == ')') --depth;
        // Commas inside parentheses belong to a nested tuple: "(address,uint256) order, bool ok"
        // is only split after "order".
        if (text[i] != ',' || depth > 0) continue;
        list.push_back(ParseParameter(text.substr(start, i - start)));
        start = i + 1;
    }
    // No comma follows the last parameter. After a trailing comma the rest is empty, which
    // ParseParameter rejects by throwing.
    list.push_back(ParseParameter(text.substr(start)));
    return list;
}

/// Returns the parameters' types in parentheses, such as "(address,uint256)".
std::string Format(const std::vector<AbiParameter>& list) {
    std::string text;
    for (const AbiParameter& parameter : list) {
        constexpr std::string_view tuple = "tuple";
        const bool isTuple = parameter.type.starts_with(tuple);
        if (!text.empty()) text += ',';
        // For example, "tuple[]" becomes "(address,uint256)[]".
        text += isTuple ? Format(parameter.components) + parameter.type.substr(tuple.size()) : parameter.type;
    }
    return "(" + text + ")";
}

} // namespace

AbiSignature AbiSignature::Parse(std::string_view text) {
    // The inputs are matched lazily, so they end at the first parenthesis after which the rest
    // still fits. This keeps "returns (bool)" out of them, while the parenthesis that closes a
    // nested tuple is passed over.
    static const Regex format(R"(^function ([A-Za-z_$][A-Za-z0-9_$]*)\((.*?)\)( external| public)?)"
                              R"(( pure| view| nonpayable| payable)?( returns\s?\(.*\))?$)");
    const auto found = format.Find(text);
    if (!found) throw std::invalid_argument("Invalid ABI format");
    return {.name = std::string(found->groups[1]), .inputs = ParseList(found->groups[2])};
}

std::string AbiSignature::GetCanonicalForm() const {
    return name + Format(inputs);
}
