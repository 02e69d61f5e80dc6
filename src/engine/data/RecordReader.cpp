#include "engine/data/RecordReader.h"

#include "engine/core/Log.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace {

using Scalar = JsonEvents::Scalar;

bool IsPlain(const Type& type) {
    return type.kind == Type::Kind::Bool || type.kind == Type::Kind::Integer ||
           type.kind == Type::Kind::Float;
}

std::string TextOf(const Scalar& scalar) {
    return std::visit(
        []<class T>(T value) -> std::string {
            if constexpr (std::same_as<T, std::string_view>) {
                return std::string(value);
            } else if constexpr (std::same_as<T, std::nullptr_t>) {
                return {};
            } else if constexpr (std::same_as<T, bool>) {
                return value ? "True" : "False"; // capitalised, unlike in JSON
            } else if constexpr (std::same_as<T, double>) {
                return NumberText::Plain(value);
            } else {
                return std::to_string(value);
            }
        },
        scalar);
}

bool PutNumber(const Type& type, void* value, double number) {
    switch (type.kind) {
    case Type::Kind::Bool:
        *static_cast<bool*>(value) = number != 0;
        return true;
    case Type::Kind::Float:
        if (type.size == sizeof(float)) {
            if (!std::isfinite(static_cast<float>(number))) return false;
            *static_cast<float*>(value) = static_cast<float>(number);
        } else {
            if (!std::isfinite(number)) return false;
            *static_cast<double*>(value) = number;
        }
        return true;
    default:
        const bool isInteger = number == std::trunc(number) && std::abs(number) < 0x1p63;
        return isInteger && type.SetInteger(value, static_cast<std::int64_t>(number));
    }
}

/// Sets a number or a bool from its text form.
bool PutText(const Type& type, void* value, std::string_view text) {
    if (type.kind == Type::Kind::Bool) return type.FromText(value, Letters::Trim(text));
    if (type.kind == Type::Kind::Integer) {
        if (const auto number = NumberText::Parse<std::int64_t>(text)) return type.SetInteger(value, *number);
        return type.FromText(value, text); // may be too large for std::int64_t, but not for the type
    }
    const auto number = NumberText::Parse<double>(text);
    return number && PutNumber(type, value, *number);
}

/// Clears a value that can be empty, and leaves any other unchanged.
void PutNull(const Type& type, void* value) {
    if (const OptionalType* optional = type.AsOptional()) return optional->Reset(value);
    if (const SharedType* shared = type.AsShared()) return shared->Reset(value);
    if (const ListType* list = type.AsList()) return list->Resize(value, 0);
    if (const MapType* map = type.AsMap()) return map->Clear(value);
    if (type.kind == Type::Kind::Text) static_cast<std::string*>(value)->clear();
}

/// Returns false if the value doesn't fit.
bool Put(const Type& type, void* value, const Scalar& scalar) {
    if (std::holds_alternative<std::nullptr_t>(scalar)) {
        PutNull(type, value);
        return true;
    }
    const auto* text = std::get_if<std::string_view>(&scalar);
    if (type.fromText) {
        if (text && text->empty()) return true; // the value stays as it is
        return type.fromText(value, text ? *text : TextOf(scalar));
    }
    switch (type.kind) {
    case Type::Kind::Text:
        if (text) {
            static_cast<std::string*>(value)->assign(*text);
        } else {
            *static_cast<std::string*>(value) = TextOf(scalar);
        }
        return true;
    case Type::Kind::Enumeration:
        return type.FromText(value, text ? *text : TextOf(scalar));
    case Type::Kind::Integer:
        if (const auto* number = std::get_if<std::int64_t>(&scalar)) return type.SetInteger(value, *number);
        if (const auto* number = std::get_if<std::uint64_t>(&scalar)) {
            return type.FromText(value, std::to_string(*number));
        }
        [[fallthrough]];
    case Type::Kind::Bool:
    case Type::Kind::Float:
        if (text) return PutText(type, value, *text);
        return std::visit(
            [&]<class T>(T number) {
                if constexpr (std::is_arithmetic_v<T>) {
                    return PutNumber(type, value, static_cast<double>(number));
                } else {
                    return false;
                }
            },
            scalar);
    case Type::Kind::Optional: {
        const OptionalType& optional = *type.AsOptional();
        void* old = optional.Get(value);
        void* held = old ? old : optional.Emplace(value);
        if (Put(*optional.element, held, scalar)) return true;
        if (!old) optional.Reset(value); // it was empty before
        return false;
    }
    default:
        return false;
    }
}

/// Returns the type inside an optional or shared type; any other type itself.
const Type& HeldBy(const Type& type) {
    if (const OptionalType* optional = type.AsOptional()) return *optional->element;
    if (const SharedType* shared = type.AsShared()) return *shared->element;
    return type;
}

/// Returns the field for a key: one that matches exactly, or else one in another letter case. Tries the field
/// at `guess` first, because most senders keep to one order.
const ClassType::Found<Field>* FindField(const std::vector<ClassType::Found<Field>>& fields,
                                         std::string_view key, std::size_t guess) {
    const auto isExact = [&](const auto& field) { return field->key == key; };
    const auto isSimilar = [&](const auto& field) { return Letters::EqualIgnoringCase(field->key, key); };
    if (guess < fields.size() && isExact(fields[guess])) return &fields[guess];
    auto found = std::ranges::find_if(fields, isExact);
    if (found == fields.end()) found = std::ranges::find_if(fields, isSimilar);
    return found == fields.end() ? nullptr : &*found;
}

/// Returns the value inside an optional or shared one, and creates it if necessary. A shared record is always
/// replaced by a new one, since others may use the old one.
void* MakeHeldValue(const Type& type, void* value) {
    if (const OptionalType* optional = type.AsOptional()) {
        void* old = optional->Get(value);
        return old ? old : optional->Emplace(value);
    }
    const SharedType* shared = type.AsShared();
    return shared ? shared->Create(value) : value;
}

} // namespace

void RecordReader::OnScalar(const Scalar& scalar) {
    if (treeDepth > 0) {
        const bool isCollected = treeTarget.type != nullptr;
        if (isCollected) tree.OnScalar(scalar);
        return;
    }
    const Target target = TakeNext();
    if (!target.type) return;
    if (WantsTree(target)) {
        tree.OnScalar(scalar);
        return PutTree(target, tree.Take());
    }
    // Lenient rules are for servers that send numbers and bools as text. With them, a value that can't be
    // read becomes zero. Otherwise, it keeps its old value.
    const bool isLenient = rules.lenient && IsPlain(*target.type);
    const bool isPut = isLenient ? PutText(*target.type, target.value, TextOf(scalar))
                                 : Put(*target.type, target.value, scalar);
    if (!isPut) {
        if (isLenient) std::memset(target.value, 0, target.type->size);
        return Refuse(*target.type, TextOf(scalar));
    }
    // Members may always be null, but a document that is just "null" only fits a type that can be empty.
    const bool isWholeDocument = open.empty();
    const bool isNull = std::holds_alternative<std::nullptr_t>(scalar);
    if (isWholeDocument && isNull)
        fits = target.type->AsOptional() || target.type->AsShared() || target.type->AsList();
}

void RecordReader::OnKey(std::string_view key) {
    if (treeDepth > 0) {
        const bool isCollected = treeTarget.type != nullptr;
        if (isCollected) tree.OnKey(key);
        return;
    }
    Open& parent = open.back();
    parent.key = key;
    next = {};
    if (const MapType* map = parent.target.type->AsMap()) {
        void* value = map->Add(parent.target.value, key);
        if (!value) return Refuse(*map->key, key);
        next = {.type = map->element, .value = value};
        return;
    }
    const auto& fields = parent.target.type->AsClass()->AllFields();
    const std::size_t expectedField = parent.position;
    const auto* found = FindField(fields, key, expectedField);
    if (!found) return;
    parent.position = static_cast<std::size_t>(found - fields.data()) + 1; // expected for the next key
    void* owner = found->In(parent.target.value);
    const Field& field = *found->member;
    if (field.IsProperty()) {
        next = {.type = field.type, .value = owner, .property = &field};
    } else {
        next = {.type = field.type, .value = field.In(owner)};
    }
}

void RecordReader::Begin(Type::Kind kind) {
    if (treeDepth == 0) {
        const Target target = TakeNext();
        const bool wantsTree = target.type && WantsTree(target);
        const bool isEntered = target.type && !wantsTree && Enter(target, kind);
        if (isEntered) return;
        // Everything inside goes into the tree or, without a target, is skipped.
        treeTarget = wantsTree ? target : Target();
    }
    ++treeDepth;
    if (!treeTarget.type) return;
    if (kind == Type::Kind::List) {
        tree.OnListBegin();
    } else {
        tree.OnObjectBegin();
    }
}

bool RecordReader::Enter(const Target& target, Type::Kind kind) {
    const Type& held = HeldBy(*target.type);
    const bool isRecord = held.kind == Type::Kind::Class && kind == Type::Kind::Map;
    const bool isExpected = isRecord || held.kind == kind;
    void* value = isExpected ? MakeHeldValue(*target.type, target.value) : nullptr;
    if (!value) {
        Refuse(*target.type, kind == Type::Kind::List ? "a list" : "an object");
        return false;
    }
    if (isRecord) {
        held.AsClass()->LogIfNotReflected();
    } else {
        PutNull(held, value); // empties the list or map
    }
    open.push_back({.target = {.type = &held, .value = value}});
    return true;
}

void RecordReader::End(Type::Kind kind) {
    const bool isInTree = treeDepth > 0;
    if (!isInTree) return open.pop_back();
    --treeDepth;
    if (!treeTarget.type) return;
    if (kind == Type::Kind::List) {
        tree.OnListEnd();
    } else {
        tree.OnObjectEnd();
    }
    if (treeDepth == 0) PutTree(treeTarget, tree.Take());
}

RecordReader::Target RecordReader::TakeNext() {
    const ListType* list = open.empty() ? nullptr : open.back().target.type->AsList();
    if (!list) return next; // OnKey has set it
    Open& parent = open.back();
    const std::size_t index = parent.position;
    ++parent.position;
    list->Resize(parent.target.value, index + 1);
    return {.type = list->element, .value = list->At(parent.target.value, index)};
}

const JsonRecord::Converter* RecordReader::FindConverter(const Type& type) const {
    const auto found = std::ranges::find_if(
        rules.converters, [&](const auto& converter) { return &converter.type == &type && converter.read; });
    return found == rules.converters.end() ? nullptr : &*found;
}

bool RecordReader::WantsTree(const Target& target) const {
    static const Type& JsonType = TypeOf<Json>();
    return target.type == &JsonType || target.property || FindConverter(*target.type);
}

void RecordReader::PutTree(const Target& target, Json json) {
    if (target.property) {
        const Any scratch = target.type->make();
        void* value = const_cast<void*>(scratch.Data());
        target.property->get(target.value, value); // members that aren't in the JSON keep their values
        if (JsonRecord::Fill(*target.type, value, json, rules)) target.property->set(target.value, value);
    } else if (const JsonRecord::Converter* converter = FindConverter(*target.type)) {
        if (!converter->read(target.value, json)) Refuse(*target.type, json.ToText());
    } else {
        *static_cast<Json*>(target.value) = std::move(json);
    }
}

void RecordReader::Refuse(const Type& wanted, std::string_view found) {
    if (open.empty()) fits = false;
    Log::Warning("Key [{}] : value [{}] is not {}", Path(), found.substr(0, 100), HeldBy(wanted).name);
}

std::string RecordReader::Path() const {
    std::string path;
    for (const Open& parent : open) {
        if (parent.target.type->AsList()) {
            // In a list, the position counts the items read so far.
            path += '[' + std::to_string(parent.position - 1) + ']';
        } else {
            path += (path.empty() ? "" : ".") + parent.key;
        }
    }
    return path;
}
