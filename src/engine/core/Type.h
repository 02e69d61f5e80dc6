#pragma once

#include "engine/core/Callback.h"
#include "engine/core/OrderedMap.h"

#include <any>
#include <atomic>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

/// What the program knows about its types while it runs: names, fields, operations, and how to read, write
/// and copy values. JSON records, layouts, copies of live objects, remote patches and scripts all work from
/// these descriptions (see Reflect.h for how a class describes itself).

struct ClassType;
struct EnumType;
struct ListType;
struct MapType;
struct OptionalType;
struct SharedType;
struct ReferenceType;
struct EventType;

class Any;

struct Type {
    enum class Kind {
        Opaque,
        Bool,
        Integer,
        Float,
        Text,
        Enumeration,
        Class,
        List,
        Map,
        Optional,
        Shared,
        Reference,
        Event
    };

    explicit Type(Kind kind, std::type_index id, std::size_t size)
        : kind(kind)
        , id(id)
        , size(size) {}
    Type(const Type&) = delete;
    virtual ~Type() = default;

    /// The kind of a value's type as what it is; none when it is another kind.
    const ClassType* AsClass() const { return As<ClassType>(Kind::Class); }
    const EnumType* AsEnum() const { return As<EnumType>(Kind::Enumeration); }
    const ListType* AsList() const { return As<ListType>(Kind::List); }
    const MapType* AsMap() const { return As<MapType>(Kind::Map); }
    const OptionalType* AsOptional() const { return As<OptionalType>(Kind::Optional); }
    const SharedType* AsShared() const { return As<SharedType>(Kind::Shared); }
    const ReferenceType* AsReference() const { return As<ReferenceType>(Kind::Reference); }
    const EventType* AsEvent() const { return As<EventType>(Kind::Event); }

    /// Reads a value from its text, as layouts and scripts write it. False, and nothing changed, when the
    /// text is none of this type.
    bool FromText(void* value, std::string_view text) const;
    std::string ToText(const void* value) const;

    /// Values of the kinds Integer and Enumeration, whatever their size. False, and nothing changed, when the
    /// number doesn't fit.
    std::int64_t GetInteger(const void* value) const;
    bool SetInteger(void* value, std::int64_t number) const;

    Kind kind;
    std::type_index id;
    std::size_t size;
    std::string name;
    bool isSigned = false;

    /// None for types that can't be copied.
    void (*copy)(void* to, const void* from) = nullptr;
    /// A new value. None for types that can't be copied or begin empty.
    Any (*make)() = nullptr;
    /// The value as one of this type, converted where that makes sense; else none.
    Any (*convert)(const Any& from) = nullptr;
    /// For a type with a text form of its own, such as a colour.
    bool (*fromText)(void* value, std::string_view text) = nullptr;
    std::string (*toText)(const void* value) = nullptr;

private:
    template <class T>
    const T* As(Kind wanted) const {
        return kind == wanted ? static_cast<const T*>(this) : nullptr;
    }
};

/// The description of any type. Complete from the beginning of main.
template <class T>
const Type& TypeOf();

/// A value of any type, or none. Asked for another type it reads as none. A pointer to an object is kept as a
/// Ref to it.
class Any {
    template <class T>
    struct Kept {
        using Type = T;
    };
    template <class T>
    requires std::is_base_of_v<Object, T>
    struct Kept<T*> {
        using Type = Ref<T>;
    };

public:
    /// The type in which a T is kept.
    template <class T>
    using KeptAs = typename Kept<T>::Type;

    Any() = default;
    Any(const char* text)
        : Any(std::string(text)) {}
    template <class T>
    requires(!std::is_same_v<std::decay_t<T>, Any> && std::is_copy_constructible_v<std::decay_t<T>>)
        Any(T&& from) {
        using Own = KeptAs<std::decay_t<T>>;
        value.emplace<Own>(std::forward<T>(from));
        type = &TypeOf<Own>();
        address = [](const std::any& any) -> const void* { return std::any_cast<Own>(&any); };
    }

    template <class T>
    const T* As() const {
        return std::any_cast<T>(&value);
    }
    template <class T>
    T Get(T otherwise = T()) const {
        const T* found = As<T>();
        return found ? *found : otherwise;
    }

    bool IsNone() const { return !value.has_value(); }
    const Type* GetType() const { return type; }
    const void* Data() const { return address ? address(value) : nullptr; }

    /// Writes the value into one of another type, where that makes sense: numbers into numbers that can hold
    /// them, texts into what they spell, anything with a text form into texts, objects into references.
    bool ConvertTo(const Type& wanted, void* to) const;

private:
    std::any value;
    const Type* type = nullptr;
    const void* (*address)(const std::any&) = nullptr;
};

/// A field or a property (a field behind a getter and a setter) of a class.
struct Field {
    std::string name;
    /// The key in JSON; usually the name.
    std::string key;
    const Type* type = nullptr;
    /// Whether JSON is written with it. Some are only read.
    bool isWritten = true;
    /// Whether data from outside (remote patches, scripts) may set it.
    bool isOpen = false;

    /// Where a field lies in its object. None for a property.
    std::ptrdiff_t offset = -1;
    void (*get)(const void* object, void* value) = nullptr;
    void (*set)(void* object, const void* value) = nullptr;
    void (*copyProperty)(void* to, const void* from) = nullptr;
    /// Whether a layout may leave a reference without an object.
    bool isOptional = false;

    bool IsProperty() const { return offset < 0; }
    void* In(void* object) const { return static_cast<char*>(object) + offset; }
    const void* In(const void* object) const { return static_cast<const char*>(object) + offset; }

    Field& Key(std::string other) {
        key = std::move(other);
        return *this;
    }
    Field& OnlyRead() {
        isWritten = false;
        return *this;
    }
    Field& Open() {
        isOpen = true;
        return *this;
    }
    Field& Optional() {
        isOptional = true;
        return *this;
    }
};

struct Parameter {
    const Type* type = nullptr;
    std::string name;
    Any defaultValue;
    bool hasDefault = false;
};

/// An operation that can be called by name.
struct Method {
    std::string name;
    std::vector<Parameter> parameters;
    const Type* result = nullptr;
    bool isOpen = false;
    std::function<Any(void* object, std::span<const Any> arguments)> call;

    /// Calls with converted arguments; missing ones take their defaults. Throws std::invalid_argument, with a
    /// text that says what was expected, when they don't fit.
    Any Invoke(void* object, std::span<const Any> arguments) const;

    /// Names the parameters, with "=" and a default where there is one: Named("title, amount=5").
    Method& Named(std::string_view list);
    Method& Open() {
        isOpen = true;
        return *this;
    }
};

struct ClassType : Type {
    using Type::Type;

    struct Base {
        const ClassType* type;
        std::ptrdiff_t offset;
    };
    /// A member together with the distance from the object to the base that has it.
    template <class Member>
    struct Found {
        const Member* member = nullptr;
        std::ptrdiff_t offset = 0;
        explicit operator bool() const { return member; }
        const Member* operator->() const { return member; }
        void* In(void* object) const { return static_cast<char*>(object) + offset; }
    };

    std::vector<Base> bases;
    std::vector<Field> fields;
    std::vector<Method> methods;

    /// Makes a value of the class; none for abstract ones.
    std::shared_ptr<void> (*create)() = nullptr;
    /// Makes an Object of the class, owned by the caller; none for records and abstract classes.
    Object* (*createObject)() = nullptr;
    /// For components: which hooks the class has.
    unsigned hooks = 0;
    /// Counts the classes, for tables.
    const std::size_t number = count++;

    /// By name, in this class first and then in its bases.
    Found<Field> FindField(std::string_view name) const;
    Found<Method> FindMethod(std::string_view name) const;
    /// The fields of the bases and then its own.
    const std::vector<Found<Field>>& AllFields() const;
    /// The same, one by one, each with the distance to its base.
    void ForEachField(const std::function<void(const Field&, std::ptrdiff_t offset)>& action) const;
    bool Is(const ClassType& other) const;
    /// Whether it has a REFLECT. Without one it has no members here: JSON and copies lose what is in it.
    bool IsReflected() const { return Find(name) == this; }
    /// Tells the log when it has none.
    void LogIfNotReflected() const;

    /// The class of that name among those that describe themselves.
    static const ClassType* Find(std::string_view name);
    static std::vector<const ClassType*> All();
    /// The description of an object's own class; none when it doesn't describe itself.
    static const ClassType* Of(const Object& object);

private:
    inline static std::size_t count = 0;
    mutable std::vector<Found<Field>> allFields;
    mutable bool isChecked = false;
};

struct EnumType : Type {
    using Type::Type;

    std::vector<std::pair<std::string, std::int64_t>> values;

    /// The value's name; empty when it has none.
    std::string_view NameOf(std::int64_t value) const;
    /// By name in any letter case, or by number.
    std::optional<std::int64_t> Parse(std::string_view text) const;

    std::int64_t Get(const void* value) const;
    void Set(void* value, std::int64_t number) const;
};

struct ListType : Type {
    using Type::Type;
    const Type* element = nullptr;
    virtual std::size_t Count(const void* list) const = 0;
    virtual void* At(void* list, std::size_t index) const = 0;
    virtual void Resize(void* list, std::size_t count) const = 0;
    const void* At(const void* list, std::size_t index) const { return At(const_cast<void*>(list), index); }
};

struct MapType : Type {
    using Type::Type;
    const Type* key = nullptr;
    const Type* element = nullptr;
    virtual std::size_t Count(const void* map) const = 0;
    virtual void Clear(void* map) const = 0;
    /// The value of the key that the text spells, added when new; none when the text is no key.
    virtual void* Add(void* map, std::string_view key) const = 0;
    /// The entry at a place in the map's order.
    virtual std::pair<const void*, const void*> At(const void* map, std::size_t index) const = 0;
};

struct OptionalType : Type {
    using Type::Type;
    const Type* element = nullptr;
    virtual void* Get(void* optional) const = 0;
    virtual void* Emplace(void* optional) const = 0;
    virtual void Reset(void* optional) const = 0;
    const void* Get(const void* optional) const { return Get(const_cast<void*>(optional)); }
};

/// A shared pointer to a record.
struct SharedType : Type {
    using Type::Type;
    const Type* element = nullptr;
    virtual void* Get(void* shared) const = 0;
    /// Puts a new record there; none when its class is abstract.
    virtual void* Create(void* shared) const = 0;
    virtual void Reset(void* shared) const = 0;
    const void* Get(const void* shared) const { return Get(const_cast<void*>(shared)); }
};

/// A Ref to an object.
struct ReferenceType : Type {
    using Type::Type;
    virtual Object* Get(const void* reference) const = 0;
    /// False when the object is not of the class or interface that the reference wants.
    virtual bool Set(void* reference, Object* object) const = 0;
};

/// What a layout bound to an event: an operation of an object, with fixed arguments or the event's own.
struct Binding {
    Ref<Object> target;
    std::string method;
    std::vector<Any> arguments;
};

struct EventType : Type {
    using Type::Type;
    /// Binds an operation as a layout does. Throws std::invalid_argument when it doesn't fit.
    virtual void Bind(void* event, Binding binding) const = 0;
    virtual std::vector<Binding> GetBindings(const void* event) const = 0;
};

#include "engine/core/TypeOf.h"
