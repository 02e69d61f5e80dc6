#pragma once

#include <compare>
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

/// A JSON value, for reading responses and building requests. Reading never fails: a value that is missing or
/// of another kind reads as absent, zero or empty.
///
///     const Json answer = Json::Parse(text);
///     const std::string& name = answer["player"]["name"].Text();
///     const Json body{{"mailID", id}, {"tags", Json::List({"new", 3})}};
///
/// For typed records, see JsonRecord.
class Json {
public:
    enum class Kind {
        Absent, ///< No value, such as that of a missing key. Objects are written without absent members.
        Null,
        Bool,
        Integer,
        Unsigned, ///< An integer above the signed 64-bit range.
        Float,
        Text,
        List,
        Object
    };
    using Member = std::pair<std::string, Json>;

    Json() = default;
    Json(std::nullptr_t)
        : value(nullptr) {}
    template <std::integral T>
    Json(T number) {
        if constexpr (std::same_as<T, bool>) {
            value = number;
        } else if (std::in_range<std::int64_t>(number)) {
            value = static_cast<std::int64_t>(number);
        } else {
            value = static_cast<std::uint64_t>(number);
        }
    }
    Json(double number)
        : value(number) {}
    /// Keeps the shortest decimal form: 0.1f becomes 0.1 rather than 0.10000000149.
    Json(float number);
    Json(const char* text)
        : value(std::string(text)) {}
    Json(std::string_view text)
        : value(std::string(text)) {}
    Json(std::string text)
        : value(std::move(text)) {}
    /// Creates an object.
    Json(std::initializer_list<Member> members)
        : Json(Object(members)) {}

    static Json List(std::vector<Json> items = {});
    static Json Object(std::initializer_list<Member> members = {});

    /// Returns an absent value if the text isn't JSON. `error` then says what is wrong and where.
    static Json Parse(std::string_view text, std::string* error = nullptr);

    /// Whole numbers are written without a decimal point: 12.0 as 12.
    std::string ToText() const;
    std::string ToIndentedText() const;

    Kind GetKind() const { return static_cast<Kind>(value.index()); }
    bool IsAbsent() const { return GetKind() == Kind::Absent; }
    bool IsNull() const { return GetKind() == Kind::Null; }
    /// Absent or null.
    bool IsNone() const { return IsAbsent() || IsNull(); }
    bool IsBool() const { return GetKind() == Kind::Bool; }
    bool IsInteger() const { return GetKind() == Kind::Integer || GetKind() == Kind::Unsigned; }
    bool IsNumber() const { return IsInteger() || GetKind() == Kind::Float; }
    bool IsText() const { return GetKind() == Kind::Text; }
    bool IsList() const { return GetKind() == Kind::List; }
    bool IsObject() const { return GetKind() == Kind::Object; }

    bool Bool(bool otherwise = false) const;
    /// Also accepts a float that is a whole number.
    std::int64_t Integer(std::int64_t otherwise = 0) const;
    std::uint64_t Unsigned(std::uint64_t otherwise = 0) const;
    double Number(double otherwise = 0) const;
    const std::string& Text() const;
    const std::vector<Json>& Items() const;
    /// In the order in which they were added.
    const std::vector<Member>& Members() const;

    /// The number of items or members.
    std::size_t Count() const;
    const Json& operator[](std::string_view key) const;
    const Json& operator[](std::size_t index) const;

    /// Sets a member. An existing one keeps its position. If this value isn't an object, it becomes one.
    Json& Set(std::string_view key, Json member);
    /// Returns a member for writing, and adds it if it is new. If this value isn't an object, it becomes one.
    Json& Edit(std::string_view key);
    bool Remove(std::string_view key);
    /// Appends an item. If this value isn't a list, it becomes one.
    Json& Add(Json item);
    /// Returns the items for writing. If this value isn't a list, it becomes one.
    std::vector<Json>& EditItems();

    /// Compares numbers by their values, and objects without regard to the order of their members.
    bool operator==(const Json& other) const;

private:
    /// The members of an object, in the order in which they were added. If there are many, a hash table
    /// speeds up the search.
    class Table {
    public:
        Table() = default;
        Table(const Table& other);
        Table(Table&&) noexcept = default;
        Table& operator=(Table other) noexcept;
        ~Table();

        /// Returns the index of the member with this key; the number of members if there is none.
        std::size_t Find(std::string_view key) const;
        Json& GetOrAdd(std::string_view key);
        bool Remove(std::string_view key);
        bool operator==(const Table& other) const;

        std::vector<Member> members;

    private:
        using Slots = std::vector<std::uint32_t>;

        /// Returns the slot of this key's member, or the free slot where it belongs.
        std::uint32_t& FindSlot(std::string_view key) const;
        void FillSlots();

        /// The hash table: the index of each member plus 1, in the slot for its key's hash or the next free
        /// one. 0 marks a free slot.
        std::unique_ptr<Slots> slots;
    };

    std::variant<std::monostate, std::nullptr_t, bool, std::int64_t, std::uint64_t, double, std::string,
                 std::vector<Json>, Table>
        value;
};
