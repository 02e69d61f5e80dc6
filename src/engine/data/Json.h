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

/// A JSON value: what answers are read from and requests are built of. Reading never fails: what isn't there,
/// or is of another kind, reads as absent, as zero or as empty.
///
///     const Json answer = Json::Parse(text);
///     const std::string& name = answer["player"]["name"].Text();
///     const Json body{{"mailID", id}, {"tags", Json::List({"new", 3})}};
///
/// Typed records are read and written by JsonRecord.
class Json {
public:
    enum class Kind {
        Absent, ///< Nothing at all, as a key that an object lacks. Not written as a member of an object.
        Null,
        Bool,
        Integer,
        Unsigned, ///< A whole number above the signed 64-bit range.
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
    /// The number as it reads in decimals: 0.1f becomes 0.1.
    Json(float number);
    Json(const char* text)
        : value(std::string(text)) {}
    Json(std::string_view text)
        : value(std::string(text)) {}
    Json(std::string text)
        : value(std::move(text)) {}
    /// An object.
    Json(std::initializer_list<Member> members)
        : Json(Object(members)) {}

    static Json List(std::vector<Json> items = {});
    static Json Object(std::initializer_list<Member> members = {});

    /// Absent when the text is not JSON; `error` then says what is wrong and where.
    static Json Parse(std::string_view text, std::string* error = nullptr);

    /// Whole floats are written without a point: 12.0 as 12.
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
    /// Also of a float that is a whole number.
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

    /// Sets a member, in its old place when there is one. What is no object becomes one.
    Json& Set(std::string_view key, Json member);
    /// A member for changing it, added when new. What is no object becomes one.
    Json& Edit(std::string_view key);
    bool Remove(std::string_view key);
    /// Appends an item. What is no list becomes one.
    Json& Add(Json item);
    /// The items for changing them. What is no list becomes one.
    std::vector<Json>& EditItems();

    /// Numbers are equal by value, objects whatever the order of their members.
    bool operator==(const Json& other) const;

private:
    /// Members in order; with many of them also a hash table of their slots.
    class Table {
    public:
        Table() = default;
        Table(const Table& other);
        Table(Table&&) noexcept = default;
        Table& operator=(Table other) noexcept;
        ~Table();

        /// The number of the key's member; the count of members when there is none.
        std::size_t Find(std::string_view key) const;
        Json& GetOrAdd(std::string_view key);
        bool Remove(std::string_view key);
        bool operator==(const Table& other) const;

        std::vector<Member> members;

    private:
        using Slots = std::vector<std::uint32_t>;

        /// Where the key's number stands, or would stand.
        std::uint32_t& FindSlot(std::string_view key) const;
        void FillSlots();

        /// The members' numbers plus one, where their keys' hashes say or behind; 0 is free.
        std::unique_ptr<Slots> slots;
    };

    std::variant<std::monostate, std::nullptr_t, bool, std::int64_t, std::uint64_t, double, std::string,
                 std::vector<Json>, Table>
        value;
};
