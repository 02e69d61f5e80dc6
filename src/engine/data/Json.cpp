/*
 * Stores a JSON value in a variant whose active alternative is its kind. Reading a value of
 * another kind gives the caller's fallback or a shared empty object, while editing replaces a
 * value of the wrong kind with an empty object or list. Conversion from and to text runs through
 * JsonEvents, which drives a builder or a writer. An object's members stay in a vector in the
 * order of their arrival. Beyond 16 members, a table of hashed slots refers to them by index, so a
 * change that shifts indices must renumber the slots.
 */
#include "engine/data/Json.h"

#include "engine/data/JsonBuilder.h"
#include "engine/data/JsonWriter.h"
#include "engine/data/NumberText.h"

#include <algorithm>
#include <bit>
#include <cmath>

namespace {

/// Up to this number, comparing one key after the other is faster than hashing.
constexpr std::size_t FewMembers = 16;

// Both index operators return a reference to this one for a missing entry, so chained lookups
// simply end here.
const Json Absent;

/// Returns the T in the value; an empty T if the value is of another type.
template <class T, class V>
const T& GetOrEmpty(const V& value) {
    // Static, because the caller gets a reference that must outlive this call.
    static const T Empty{};
    const T* found = std::get_if<T>(&value);
    return found ? *found : Empty;
}

} // namespace

Json::Json(float number)
    : value(std::isfinite(number) ? *NumberText::Parse<double>(NumberText::Plain(number)) : number) {}

Json Json::List(std::vector<Json> items) {
    Json list;
    list.value = std::move(items);
    return list;
}

// If a key is repeated, the last value wins but keeps the first position: a=1, b=2, a=3 gives a=3,
// b=2.
Json Json::Object(std::initializer_list<Member> members) {
    Json object;
    Table& table = object.value.emplace<Table>();
    for (const auto& [key, member] : members) table.GetOrAdd(key) = member;
    return object;
}

Json Json::Parse(std::string_view text, std::string* error) {
    JsonBuilder builder;
    return JsonEvents::Parse(text, builder, error) ? builder.Take() : Json();
}

std::string Json::ToText() const {
    JsonWriter writer;
    JsonEvents::Emit(*this, writer);
    return writer.Take();
}

std::string Json::ToIndentedText() const {
    constexpr bool isIndented = true;
    JsonWriter writer(isIndented);
    JsonEvents::Emit(*this, writer);
    return writer.Take();
}

bool Json::Bool(bool otherwise) const {
    const bool* found = std::get_if<bool>(&value);
    return found ? *found : otherwise;
}

std::int64_t Json::Integer(std::int64_t otherwise) const {
    if (const auto* integer = std::get_if<std::int64_t>(&value)) return *integer;
    const auto* number = std::get_if<double>(&value);
    // A cast from outside the signed range would be undefined, hence the strict bound. NaN fails
    // it too. 12.0 passes, 12.5 doesn't.
    const bool fits = number && std::abs(*number) < 0x1p63 && *number == std::trunc(*number);
    return fits ? static_cast<std::int64_t>(*number) : otherwise;
}

std::uint64_t Json::Unsigned(std::uint64_t otherwise) const {
    if (const auto* found = std::get_if<std::uint64_t>(&value)) return *found;
    // -1 stands for "no integer", so negative numbers and other kinds both end in the fallback.
    const std::int64_t number = Integer(-1);
    return number < 0 ? otherwise : static_cast<std::uint64_t>(number);
}

double Json::Number(double otherwise) const {
    switch (GetKind()) {
    case Kind::Integer:
        return static_cast<double>(std::get<std::int64_t>(value));
    case Kind::Unsigned:
        return static_cast<double>(std::get<std::uint64_t>(value));
    case Kind::Float:
        return std::get<double>(value);
    default:
        return otherwise;
    }
}

const std::string& Json::Text() const {
    return GetOrEmpty<std::string>(value);
}

const std::vector<Json>& Json::Items() const {
    return GetOrEmpty<std::vector<Json>>(value);
}

const std::vector<Json::Member>& Json::Members() const {
    return GetOrEmpty<Table>(value).members;
}

std::size_t Json::Count() const {
    return IsObject() ? Members().size() : Items().size();
}

const Json& Json::operator[](std::string_view key) const {
    const Table& table = GetOrEmpty<Table>(value);
    const std::size_t found = table.Find(key);
    return found < table.members.size() ? table.members[found].second : Absent;
}

const Json& Json::operator[](std::size_t index) const {
    const auto& items = Items();
    return index < items.size() ? items[index] : Absent;
}

// The member is passed by value, so it stays intact even if it was copied from this object, whose
// members Edit may move.
Json& Json::Set(std::string_view key, Json member) {
    Json& place = Edit(key);
    place = std::move(member);
    return place;
}

// The reference is valid only until members are added or removed, as the vector may then move
// them.
Json& Json::Edit(std::string_view key) {
    if (!IsObject()) value.emplace<Table>();
    return std::get<Table>(value).GetOrAdd(key);
}

// Unlike Set and Edit, this leaves a value of another kind as it is.
bool Json::Remove(std::string_view key) {
    return IsObject() && std::get<Table>(value).Remove(key);
}

Json& Json::Add(Json item) {
    return EditItems().emplace_back(std::move(item));
}

std::vector<Json>& Json::EditItems() {
    if (!IsList()) value.emplace<std::vector<Json>>();
    return std::get<std::vector<Json>>(value);
}

bool Json::operator==(const Json& other) const {
    const bool areIntegers = IsInteger() && other.IsInteger();
    const bool areNumbers = IsNumber() && other.IsNumber();
    // 1 equals 1.0 this way. Two integers are compared exactly instead, since as doubles
    // 9007199254740992 and 9007199254740993 would be equal.
    if (areNumbers && !areIntegers) return Number() == other.Number();
    return value == other.value;
}

// The slots hold indices rather than pointers, so a plain copy of them fits the copied members.
Json::Table::Table(const Table& other)
    : members(other.members)
    , slots(other.slots ? std::make_unique<Slots>(*other.slots) : nullptr) {}
Json::Table::~Table() = default;

// The parameter is already a copy or a moved table. Swapping hands it the old contents, which it
// destroys.
Json::Table& Json::Table::operator=(Table other) noexcept {
    members.swap(other.members);
    slots.swap(other.slots);
    return *this;
}

std::size_t Json::Table::Find(std::string_view key) const {
    if (slots) {
        const std::uint32_t number = FindSlot(key); // counted from 1; 0 if there is no such member
        return number == 0 ? members.size() : number - 1;
    }
    const auto found = std::ranges::find(members, key, &Member::first);
    return static_cast<std::size_t>(found - members.begin());
}

Json& Json::Table::GetOrAdd(std::string_view key) {
    const std::size_t found = Find(key);
    if (found < members.size()) return members[found].second;
    if (members.empty()) members.reserve(4); // most objects have a few members
    members.emplace_back(key, Json());
    if (members.size() > FewMembers) {
        // Keeps at least half of the slots free. The 17th member creates 128 slots, which suffice
        // for 64 members; the 65th makes it 512.
        const bool needsMoreSlots = !slots || slots->size() < members.size() * 2;
        if (needsMoreSlots) {
            FillSlots();
        } else {
            std::uint32_t& freeSlot = FindSlot(key);               // free, since the key is new
            freeSlot = static_cast<std::uint32_t>(members.size()); // the member's index, counted from 1
        }
    }
    return members.back().second;
}

bool Json::Table::Remove(std::string_view key) {
    const std::size_t found = Find(key);
    if (found == members.size()) return false;
    members.erase(members.begin() + static_cast<std::ptrdiff_t>(found));
    // Later members have moved down by one index, and clearing a single slot could cut off keys
    // that were placed behind it.
    if (slots) FillSlots();
    return true;
}

bool Json::Table::operator==(const Table& other) const {
    // GetOrAdd keeps keys unique, so with equal sizes it is enough to search in one direction.
    return members.size() == other.members.size() && std::ranges::all_of(members, [&](const Member& member) {
               const std::size_t found = other.Find(member.first);
               return found < other.members.size() && other.members[found].second == member.second;
           });
}

// Needs a free slot, or the search for a new key would never end.
std::uint32_t& Json::Table::FindSlot(std::string_view key) const {
    // The number of slots is a power of two, so the mask replaces a modulo and wraps the search
    // from the last slot to the first.
    const std::size_t mask = slots->size() - 1;
    std::size_t place = std::hash<std::string_view>()(key) & mask;
    while ((*slots)[place] != 0 && members[(*slots)[place] - 1].first != key) place = (place + 1) & mask;
    return (*slots)[place];
}

void Json::Table::FillSlots() {
    slots = std::make_unique<Slots>(std::bit_ceil(members.size() * 4));
    for (std::uint32_t i = 0; i < members.size(); ++i) FindSlot(members[i].first) = i + 1;
}
