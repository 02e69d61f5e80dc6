/*
 * Picks the deliberate fault for a request and reduces response bodies to their minimum. Faults
 * wait in a list in the order they were added, and Take uses up the first one whose text occurs in
 * the path. Clear drops the whole list, Release just the holding ones, and both raise the release
 * count.
 */
#include "Faults.h"

#include <boost/json.hpp>

#include <algorithm>

static bool IsNothing(const json::value& value) {
    if (const json::array* list = value.if_array()) return list->empty();
    if (const json::object* record = value.if_object()) {
        const json::value* id = record->if_contains("id");
        // {"id":null,"name":"x"} counts as nothing too, whatever its other members hold.
        return record->empty() || (id && id->is_null());
    }
    return value.is_null();
}

/// Replaces empty members with null. Items of lists stay, even if they are empty.
static void EmptyMembers(json::value& value) {
    if (json::array* list = value.if_array()) std::ranges::for_each(*list, &EmptyMembers);
    if (!value.is_object()) return;
    for (auto& [key, member] : value.as_object()) {
        // A member is judged before its own members are emptied: {"a":{"b":[]}} becomes
        // {"a":{"b":null}}, not {"a":null}.
        if (IsNothing(member)) member = nullptr;
        EmptyMembers(member);
    }
}

std::string MakeLean(const Request& request, const std::string& body) {
    constexpr std::string_view queries[] = {"/v1/vexos", "/graphql", "/gateway"}; // sent by POST
    const auto isRequested = [&](std::string_view path) { return request.path.starts_with(path); };
    const bool isChange = request.method != "GET" && std::ranges::none_of(queries, isRequested);
    // Some servers answer a change only with its success, and send null for everything that is empty.
    if (isChange) return R"({"success":true})";
    json::value value = json::parse(body);
    if (IsNothing(value)) return "null";
    EmptyMembers(value);
    return json::serialize(value);
}

std::optional<Fault> Faults::Take(const std::string& path) {
    // Keeps a broad fault, such as one for "/", away from the server's own controls.
    if (path.starts_with("/practice/")) return {};
    const auto found = std::ranges::find_if(
        faults, [&](const Fault& fault) { return path.find(fault.path) != std::string::npos; });
    if (found == faults.end()) return {};
    // Copied first, as erasing ends the life of the entry. With `times` at 1, the fault is gone
    // after this request.
    const Fault fault = *found;
    found->times--;
    if (found->times < 1) faults.erase(found);
    return fault;
}

void Faults::Clear() {
    Release();
    faults.clear();
}

void Faults::Release() {
    std::erase_if(faults, [](const Fault& fault) { return fault.kind == Fault::Hold; });
    ++releases;
}
