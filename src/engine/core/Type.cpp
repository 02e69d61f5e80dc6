/*
 * Keeps one description per type in a registry and uses it to find members by name, to read, write
 * and convert values behind untyped pointers, and to call operations. A description is made when
 * it is first requested, under the registry's mutex, and then stays for good, so other code can
 * hold pointers to it. Text and numbers pass through shared helpers, which Type, EnumType and
 * Any::ConvertTo build on. A binding goes through Resolve, which checks it and returns a function
 * that ends in Method::Invoke.
 */
#include "engine/core/Type.h"

#include "engine/core/Math.h"
#include "engine/core/Reflect.h"

#include <charconv>
#include <cmath>
#include <cstring>
#include <map>
#include <mutex>
#include <stdexcept>

namespace {

// What the registry knows about a type. A type that is used without being registered has only
// `make`, and its name and `fill` stay empty.
struct Entry {
    std::string name;
    std::unique_ptr<Type> (*make)() = nullptr;
    Reflection::Fill fill = nullptr;
    std::unique_ptr<Type> type;
};

/// Protected by a mutex, since a type is described when it is first used, which may happen on any thread.
struct Registry {
    // Recursive, because filling one description may request others on the same thread.
    std::recursive_mutex mutex;
    // Filling a description may add entries while Get holds a reference to one. That works because
    // an unordered_map doesn't move its elements when it grows.
    std::unordered_map<std::type_index, Entry> types;
    // Has only registered types, which is how IsReflected tells them from those that were merely
    // used.
    std::map<std::string, std::type_index, std::less<>> names;

    // The caller must hold the mutex.
    Type& Get(Entry& entry) {
        if (entry.type) return *entry.type;
        // Store the type before filling it, since a class may have members of its own type.
        entry.type = entry.make();
        if (!entry.name.empty()) entry.type->name = entry.name;
        if (entry.fill) entry.fill(*entry.type);
        return *entry.type;
    }
};

Registry& GetRegistry() {
    // A static in a function exists as soon as it is needed, even if a registration runs before
    // the globals of this file are set up.
    static Registry registry;
    return registry;
}

int ToLower(char letter) {
    // Changes only A to Z, whatever the locale: 'A' is 65 and becomes 97, which is 'a'.
    return letter >= 'A' && letter <= 'Z' ? letter + 32 : letter;
}

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](char x, char y) { return ToLower(x) == ToLower(y); });
}

template <class Number>
std::optional<Number> ParseNumber(std::string_view text) {
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // from_chars stops at the first character that it can't use, so "12px" is refused because
    // `end` points to the p. Empty text, a leading space and numbers out of range are errors.
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return number;
}

std::int64_t ReadInteger(const void* value, std::size_t size, bool isSigned) {
    std::uint64_t bits = 0;
    // Fills the lowest bytes and leaves the others 0, which relies on little-endian memory.
    std::memcpy(&bits, value, size);
    // An unsigned 64-bit value of 2^63 or more turns negative here, so ToText reads that type
    // itself.
    if (!isSigned || size == 8) return static_cast<std::int64_t>(bits);
    // Copies the sign bit into all higher bits.
    const std::uint64_t sign = 1ull << (size * 8 - 1);
    // For the signed byte 0xFF, 255 ^ 128 is 127, and 127 - 128 is -1. For 5, 5 ^ 128 is 133, and
    // 133 - 128 is 5 again.
    return static_cast<std::int64_t>((bits ^ sign) - sign);
}

/// Returns false if the number doesn't fit into `size` bytes.
bool WriteInteger(void* value, std::size_t size, bool isSigned, std::int64_t number) {
    if (size < 8) {
        // One byte has a range of 256: -128 to 127 if signed, otherwise 0 to 255. Eight bytes must
        // not get here, since a shift by 64 is undefined.
        const std::int64_t range = 1ll << (size * 8);
        const std::int64_t min = isSigned ? -range / 2 : 0;
        const std::int64_t max = isSigned ? range / 2 - 1 : range - 1;
        if (number < min || number > max) return false;
    }
    std::memcpy(value, &number, size); // the lowest bytes come first
    return true;
}

void WriteFloat(const Type& type, void* value, double number) {
    if (type.size == sizeof(float)) {
        *static_cast<float*>(value) = static_cast<float>(number);
    } else {
        *static_cast<double*>(value) = number;
    }
}

double ReadFloat(const Type& type, const void* value) {
    return type.size == sizeof(float) ? static_cast<double>(*static_cast<const float*>(value))
                                      : *static_cast<const double*>(value);
}

/// Returns a bool, integer, enumeration or float as a number; nothing for other types.
std::optional<double> AsNumber(const Type& type, const void* value) {
    switch (type.kind) {
    case Type::Kind::Bool:
        return *static_cast<const bool*>(value) ? 1 : 0;
    case Type::Kind::Integer:
    case Type::Kind::Enumeration:
        return static_cast<double>(ReadInteger(value, type.size, type.isSigned));
    case Type::Kind::Float:
        return ReadFloat(type, value);
    default:
        return {};
    }
}

bool WriteNumber(const Type& type, void* value, double number) {
    switch (type.kind) {
    case Type::Kind::Bool:
        *static_cast<bool*>(value) = number != 0;
        return true;
    case Type::Kind::Integer:
    case Type::Kind::Enumeration:
        // Checks that the number fits into 64 bits. The negated comparison also catches NaN.
        if (!(std::abs(number) < 9.2e18) || number != std::trunc(number)) return false;
        // 3.0 gets here and is written as 3, while 3.5 was refused above. WriteInteger still
        // refuses 300 for a single byte.
        return WriteInteger(value, type.size, type.isSigned, static_cast<std::int64_t>(number));
    case Type::Kind::Float:
        WriteFloat(type, value, number);
        return true;
    default:
        return false;
    }
}

} // namespace

void Reflection::Register(const std::type_info& id, const char* name, std::unique_ptr<Type> (*make)(),
                          Fill fill) {
    Registry& registry = GetRegistry();
    const std::lock_guard lock(registry.mutex);
    // Finds the entry that GetDescription made if the type was used before, or adds a new one.
    Entry& entry = registry.types[id];
    entry.name = name;
    entry.make = make;
    entry.fill = fill;
    // If two types register the same name, the later one gets it.
    registry.names.insert_or_assign(name, id);
    // While the program loads, another description may have needed this type already.
    if (entry.type) {
        // The description is completed in place rather than made anew, because others may already
        // point to it.
        entry.type->name = name;
        fill(*entry.type);
    }
}

const Type& TypeDetail::GetDescription(const std::type_info& id, std::unique_ptr<Type> (*make)()) {
    Registry& registry = GetRegistry();
    const std::lock_guard lock(registry.mutex);
    Entry& entry = registry.types[id];
    if (!entry.make) entry.make = make;
    // The reference outlives the lock, since descriptions are neither removed nor replaced.
    return registry.Get(entry);
}

// Checks the target, the operation and the number of arguments at once, so that a wrong binding
// throws here and not when the event fires. The types of the arguments are checked only by Invoke.
std::function<void(std::span<const Any>)> TypeDetail::Resolve(const Binding& binding,
                                                              std::size_t eventArguments) {
    Object* target = binding.target;
    const ClassType* type = target ? ClassType::Of(*target) : nullptr;
    if (!type) throw std::invalid_argument("there is no object to call " + binding.method + " on");
    const auto method = type->FindMethod(binding.method);
    if (!method) throw std::invalid_argument(type->name + " has no operation " + binding.method);
    // Fixed arguments replace those of the event; the two are never combined.
    const std::size_t given = binding.arguments.empty() ? eventArguments : binding.arguments.size();
    // With three parameters and one argument, the second and third must have defaults.
    for (std::size_t i = given; i < method->parameters.size(); ++i) {
        if (!method->parameters[i].hasDefault) {
            throw std::invalid_argument(fmt::format("{}::{} needs {} arguments, not {}", type->name,
                                                    binding.method, method->parameters.size(), given));
        }
    }
    void* object = method.In(dynamic_cast<void*>(target)); // the part of it that has the method
    // The function holds a plain pointer to the object, so it may be called only while the target
    // exists. It has its own copy of the fixed arguments.
    return [object, method = method.member, fixed = binding.arguments](std::span<const Any> eventValues) {
        const std::span<const Any> arguments = fixed.empty() ? eventValues : std::span<const Any>(fixed);
        // Invoke throws if there are more arguments than parameters, so the surplus is cut off. An
        // operation without parameters can thus be bound to an event that has some.
        method->Invoke(object, arguments.first(std::min(arguments.size(), method->parameters.size())));
    };
}

bool Type::FromText(void* value, std::string_view text) const {
    // A type's own text form takes precedence over the one for its kind.
    if (fromText) return fromText(value, text);
    switch (kind) {
    case Kind::Text:
        *static_cast<std::string*>(value) = text;
        return true;
    case Kind::Bool: {
        const bool isTrue = EqualsIgnoringCase(text, "true");
        if (!isTrue && !EqualsIgnoringCase(text, "false")) return false;
        *static_cast<bool*>(value) = isTrue;
        return true;
    }
    case Kind::Integer:
        // This type goes beyond the range of int64, so it is parsed as unsigned, which also
        // refuses a minus sign.
        if (size == 8 && !isSigned) {
            const auto number = ParseNumber<std::uint64_t>(text);
            if (number) *static_cast<std::uint64_t*>(value) = *number;
            return number.has_value();
        }
        if (const auto number = ParseNumber<std::int64_t>(text)) {
            return WriteInteger(value, size, isSigned, *number);
        }
        return false;
    case Kind::Float:
        if (const auto number = ParseNumber<double>(text)) {
            WriteFloat(*this, value, *number);
            return true;
        }
        return false;
    case Kind::Enumeration:
        if (const auto number = AsEnum()->Parse(text)) {
            AsEnum()->Set(value, *number);
            return true;
        }
        return false;
    case Kind::Optional:
        // Empty text stands for no value, just as ToText writes it. An optional string therefore
        // can't be set to an empty string this way.
        if (text.empty()) {
            AsOptional()->Reset(value);
            return true;
        }
        // The element needs a place to be read into, so the old value is gone even if the text
        // turns out not to fit.
        return AsOptional()->element->FromText(AsOptional()->Emplace(value), text);
    default:
        return false;
    }
}

std::string Type::ToText(const void* value) const {
    if (toText) return toText(value);
    switch (kind) {
    case Kind::Text:
        return *static_cast<const std::string*>(value);
    case Kind::Bool:
        return *static_cast<const bool*>(value) ? "true" : "false";
    case Kind::Integer:
        if (size == 8 && !isSigned) return std::to_string(*static_cast<const std::uint64_t*>(value));
        return std::to_string(ReadInteger(value, size, isSigned));
    case Kind::Float:
        // Each size is formatted as itself: a float of 0.1, widened to double, would become
        // 0.10000000149011612.
        return size == sizeof(float) ? fmt::format("{}", *static_cast<const float*>(value))
                                     : fmt::format("{}", *static_cast<const double*>(value));
    case Kind::Enumeration: {
        const std::int64_t number = AsEnum()->Get(value);
        const std::string_view found = AsEnum()->NameOf(number);
        // A value without a name is written as its number.
        return found.empty() ? std::to_string(number) : std::string(found);
    }
    case Kind::Optional: {
        const void* inner = AsOptional()->Get(value);
        return inner ? AsOptional()->element->ToText(inner) : std::string();
    }
    default:
        return {};
    }
}

std::int64_t Type::GetInteger(const void* value) const {
    return ReadInteger(value, size, isSigned);
}
bool Type::SetInteger(void* value, std::int64_t number) const {
    // WriteInteger has no range check for eight bytes, so negative numbers for unsigned types are
    // refused here.
    return (isSigned || number >= 0) && WriteInteger(value, size, isSigned, number);
}

bool Any::ConvertTo(const Type& wanted, void* to) const {
    if (IsNone()) return false;
    const void* from = Data();
    // The same type is copied directly, which also works for kinds that have no conversion below,
    // such as classes and lists.
    if (type->id == wanted.id) {
        if (!wanted.copy) return false;
        wanted.copy(to, from);
        return true;
    }
    if (const ReferenceType* reference = wanted.AsReference()) {
        const ReferenceType* own = type->AsReference();
        // Set checks the object's class, so a reference to a base class converts to one for a
        // derived class only if the object is of that class.
        return own && reference->Set(to, own->Get(from));
    }
    if (const OptionalType* optional = wanted.AsOptional())
        return ConvertTo(*optional->element, optional->Emplace(to));
    if (type->kind == Type::Kind::Text) return wanted.FromText(to, *static_cast<const std::string*>(from));
    // Integers don't take the way through double below, which would round numbers beyond 2^53.
    if (type->kind == Type::Kind::Integer && wanted.kind == Type::Kind::Integer) {
        return WriteInteger(to, wanted.size, wanted.isSigned, ReadInteger(from, type->size, type->isSigned));
    }
    // Bools, enumerations and floats meet as doubles: 1.0 converts to true, but 2.5 doesn't
    // convert to an integer.
    const auto number = AsNumber(*type, from);
    if (number && WriteNumber(wanted, to, *number)) return true;
    // WriteNumber refuses text, so numbers get here too, and an enumeration becomes its name
    // rather than its number.
    if (wanted.kind == Type::Kind::Text) {
        *static_cast<std::string*>(to) = type->ToText(from);
        return true;
    }
    return false;
}

Any Method::Invoke(void* object, std::span<const Any> arguments) const {
    if (arguments.size() > parameters.size()) {
        throw std::invalid_argument(
            fmt::format("{} takes {} arguments, not {}", name, parameters.size(), arguments.size()));
    }
    std::vector<Any> converted(parameters.size());
    for (std::size_t i = 0; i < parameters.size(); ++i) {
        const Parameter& parameter = parameters[i];
        // An empty Any counts as missing, so a caller can pass one in the middle to get that
        // parameter's default.
        const bool isGiven = i < arguments.size() && !arguments[i].IsNone();
        if (!isGiven && !parameter.hasDefault) {
            throw std::invalid_argument(
                fmt::format("{}: argument {} {} is missing", name, i + 1, parameter.name));
        }
        const Any& given = isGiven ? arguments[i] : parameter.defaultValue;
        if (parameter.type->convert) converted[i] = parameter.type->convert(given);
        // Stays empty if the type has no convert function or the value doesn't fit. Defaults are
        // tested as well, at each call.
        if (converted[i].IsNone()) {
            throw std::invalid_argument(fmt::format("{}: argument {} {} isn't of type {}", name, i + 1,
                                                    parameter.name, parameter.type->name));
        }
    }
    return call(object, converted);
}

Method& Method::Named(std::string_view list) {
    // Each entry is a name, optionally with a default value, such as "amount=5".
    for (Parameter& parameter : parameters) {
        // For "title, amount=5", the first comma is at 5, which gives "title" and leaves "
        // amount=5". The next entry loses its space and is split at the '=' into "amount" and "5".
        const std::size_t comma = std::min(list.find(','), list.size());
        std::string_view entry = list.substr(0, comma);
        // The last entry has no comma, and the minimum keeps the cut within the text. Parameters
        // beyond the end of the list get empty names.
        list.remove_prefix(std::min(comma + 1, list.size()));
        entry.remove_prefix(std::min(entry.find_first_not_of(' '), entry.size()));
        const std::size_t equals = entry.find('=');
        parameter.name = entry.substr(0, equals);
        if (equals != std::string_view::npos) {
            parameter.hasDefault = true;
            // The default stays text until Invoke converts it to the parameter's type. It can't
            // contain a comma, which would end the entry.
            parameter.defaultValue = std::string(entry.substr(equals + 1));
        }
    }
    return *this;
}

ClassType::Found<Field> ClassType::FindField(std::string_view wanted) const {
    for (const Field& field : fields) {
        if (field.name == wanted) return {&field, 0};
    }
    for (const Base& base : bases) {
        // Offsets add up on the way back: if this class has a base at 16, and that one has its own
        // base at 8, a field of the latter gets 24.
        if (auto found = base.type->FindField(wanted)) return {found.member, found.offset + base.offset};
    }
    return {};
}

ClassType::Found<Method> ClassType::FindMethod(std::string_view wanted) const {
    for (const Method& method : methods) {
        if (method.name == wanted) return {&method, 0};
    }
    for (const Base& base : bases) {
        if (auto found = base.type->FindMethod(wanted)) return {found.member, found.offset + base.offset};
    }
    return {};
}

const std::vector<ClassType::Found<Field>>& ClassType::AllFields() const {
    const std::lock_guard lock(GetRegistry().mutex); // recursive, since the bases lock it again
    // The list is built once and then kept, so the first call must come after the class and its
    // bases are completely described.
    if (allFields.empty()) {
        for (const Base& base : bases) {
            for (const Found<Field>& field : base.type->AllFields()) {
                allFields.push_back({field.member, field.offset + base.offset});
            }
        }
        // These entries point into `fields`, which must not grow afterwards.
        for (const Field& field : fields) allFields.push_back({&field, 0});
    }
    return allFields;
}

void ClassType::ForEachField(const std::function<void(const Field&, std::ptrdiff_t)>& action) const {
    for (const Found<Field>& field : AllFields()) action(*field.member, field.offset);
}

void ClassType::LogIfNotReflected() const {
    if (isChecked) return;
    // Set whatever the result, so each class is looked up once and logged at most once.
    isChecked = true;
    if (!IsReflected()) Log::Error("{} has no REFLECT, so its members get lost", name);
}

bool ClassType::Is(const ClassType& other) const {
    // A type has just one description, so comparing addresses is enough.
    return this == &other ||
           std::any_of(bases.begin(), bases.end(), [&](const Base& b) { return b.type->Is(other); });
}

const ClassType* ClassType::Find(std::string_view name) {
    Registry& registry = GetRegistry();
    const std::lock_guard lock(registry.mutex);
    const auto found = registry.names.find(name);
    // Register adds the entry before the name, so `at` finds it. The result is null if the name
    // belongs to another kind of type, such as an enumeration.
    return found == registry.names.end() ? nullptr : registry.Get(registry.types.at(found->second)).AsClass();
}

std::vector<const ClassType*> ClassType::All() {
    std::vector<const ClassType*> all;
    Registry& registry = GetRegistry();
    const std::lock_guard lock(registry.mutex); // recursive, since Find locks it again
    // The result is sorted by class name, since `names` is an ordered map.
    for (const auto& [name, id] : registry.names) {
        if (const ClassType* type = Find(name)) all.push_back(type);
    }
    return all;
}

const ClassType* ClassType::Of(const Object& object) {
    Registry& registry = GetRegistry();
    const std::lock_guard lock(registry.mutex);
    // typeid gives the class that the object was created as, not the one it is passed as. The
    // lookup adds no entry, since there would be no `make` for it.
    const auto found = registry.types.find(typeid(object));
    return found == registry.types.end() ? nullptr : registry.Get(found->second).AsClass();
}

std::string_view EnumType::NameOf(std::int64_t value) const {
    for (const auto& [text, number] : values) {
        // If several names share a number, the first one counts.
        if (number == value) return text;
    }
    return {};
}

std::optional<std::int64_t> EnumType::Parse(std::string_view text) const {
    for (const auto& [own, number] : values) {
        if (EqualsIgnoringCase(own, text)) return number;
    }
    // Refuses numbers without a name, since tables with one row per value have no row for them.
    const auto number = ParseNumber<std::int64_t>(text);
    // If only 0 to 2 have names, "2" gives 2 and "7" gives nothing.
    return number && !NameOf(*number).empty() ? number : std::nullopt;
}

std::int64_t EnumType::Get(const void* value) const {
    return ReadInteger(value, size, isSigned);
}
void EnumType::Set(void* value, std::int64_t number) const {
    // There is no range check here, so the number must fit. FromText passes only numbers that
    // Parse found among `values`.
    std::memcpy(value, &number, size);
}
