/*
 * Builds descriptions of classes and enumerations that code can use at run time. REFLECT defines a
 * static object that registers, under the type's typeid, one function to make an empty description
 * and one to fill it. The fill function creates a Describer, adds the bases and then runs the
 * block written after REFLECT. There the other macros turn member names into offsets, accessors
 * and callable wrappers, so that generic code can work on an object through a void pointer and its
 * Type.
 */
#pragma once

#include "engine/core/Type.h"

/// A class describes itself once, in its own .cpp file and outside any namespace:
///
///     REFLECT(ShopConfirmView, BaseUIView) {
///         FIELDS(textTitle, mainImage, costView);
///         OPTIONAL(textDesc);    // not every layout has one
///         METHODS(OnSubmit, GoToStore);
///     }
///
/// An enumeration lists its values instead: REFLECT(SortStat) { VALUES(Level, Id, Health); }
///
/// Single members can have options: FIELD(id).Key("vexo_id").OnlyRead() or METHOD(Show).Named("title,
/// amount=1"). PROPERTY(color, GetColor, SetColor) describes a getter and a setter as a field.
///
/// A class that describes private members declares `friend Reflection;`.

template <class T>
class Describer;

// Describe has no general body: each REFLECT specializes it. Since it is a member of this struct,
// one friend declaration opens a class's private members to its description.
struct Reflection {
    template <class T>
    static void Describe(Describer<T>& type);

    using Fill = void (*)(Type&);
    // Making and filling are separate steps, so a Type can have its address before its members are
    // described.
    static void Register(const std::type_info& id, const char* name, std::unique_ptr<Type> (*make)(),
                         Fill fill);

    /// Registers one description while the program loads.
    template <class T, class... Bases>
    struct Registered {
        // Neither lambda captures anything, which lets both convert to the plain function pointers
        // that Register takes.
        explicit Registered(const char* name) {
            auto make = [] {
                if constexpr (std::is_enum_v<T>) {
                    return TypeDetail::MakeEnum<T>();
                } else {
                    return TypeDetail::MakeClass<T>();
                }
            };
            Register(typeid(T), name, make, [](Type& type) {
                Describer<T> describer(type);
                (describer.template AddBase<Bases>(), ...);
                Reflection::Describe<T>(describer);
            });
        }
    };
};

/// Collects the members of a class. Only the macros below use it.
template <class T>
class Describer {
public:
    using Class = T;

    explicit Describer(Type& type)
        : type(type) {}

    template <class B>
    void AddBase() {
        static_assert(std::is_base_of_v<B, T>);
        const auto* base = TypeOf<B>().AsClass();
        // Converting T* to B* moves the address to the B part. If that part starts 16 bytes into
        // T, the offset is 16. Bases mustn't be virtual, since finding a virtual base means
        // reading a real object.
        const std::ptrdiff_t offset = OffsetOf(static_cast<B*>(Placeholder()));
        AsClass().bases.push_back({.type = base, .offset = offset});
    }

    // Owner can be a base of T, because &T::name has the type of the class that declares the
    // member. Applied to a T, it still gives the offset within T.
    template <class M, class Owner>
    Field& AddField(const char* name, M Owner::*member) {
        Field& field = AddNamed(name, TypeOf<M>());
        field.offset = OffsetOf(&(Placeholder()->*member));
        return field;
    }

    // A getter that returns const std::string& describes a field of type std::string. Get and Set
    // are template arguments, so the lambdas can use them without captures.
    template <auto Get, auto Set>
    Field& AddProperty(const char* name) {
        using Value = std::remove_cvref_t<std::invoke_result_t<decltype(Get), const T&>>;
        Field& field = AddNamed(name, TypeOf<Value>());
        // The value is assigned, not constructed, so the pointer must lead to an existing Value.
        field.get = [](const void* object, void* value) {
            *static_cast<Value*>(value) = std::invoke(Get, static_cast<const T*>(object));
        };
        field.set = [](void* object, const void* value) {
            std::invoke(Set, static_cast<T*>(object), *static_cast<const Value*>(value));
        };
        field.copyProperty = [](void* to, const void* from) {
            std::invoke(Set, static_cast<T*>(to), std::invoke(Get, static_cast<const T*>(from)));
        };
        return field;
    }

    // METHOD can't name an overloaded function, since the name alone doesn't tell which one is
    // meant.
    template <class Result, class Owner, class... Args>
    Method& AddMethod(const char* name, Result (Owner::*operation)(Args...)) {
        return AddCall<Result, std::remove_cvref_t<Args>...>(name, operation);
    }
    template <class Result, class Owner, class... Args>
    Method& AddMethod(const char* name, Result (Owner::*operation)(Args...) const) {
        return AddCall<Result, std::remove_cvref_t<Args>...>(name, operation);
    }

    // The cast is unchecked, so VALUES belongs only in the REFLECT of an enumeration.
    void AddValue(const char* name, T value) {
        static_cast<EnumType&>(type).values.emplace_back(name, static_cast<std::int64_t>(value));
    }

    /// Sets how layouts and scripts read a value from text and write it as text.
    void TextForm(bool (*fromText)(void*, std::string_view), std::string (*toText)(const void*)) {
        type.fromText = fromText;
        type.toText = toText;
    }

private:
    ClassType& AsClass() { return static_cast<ClassType&>(type); }

    // The name also serves as the key unless an option changes it. Chain options to the result at
    // once: adding another field may move this one.
    Field& AddNamed(const char* name, const Type& of) {
        Field& field = AsClass().fields.emplace_back();
        field.name = name;
        field.key = name;
        field.type = &of;
        return field;
    }

    template <class Result, class... Args, class F>
    Method& AddCall(const char* name, F operation) {
        Method& method = AsClass().methods.emplace_back();
        method.name = name;
        method.parameters = {Parameter{.type = &TypeOf<Any::KeptAs<Args>>()}...};
        method.result = &TypeOf<std::remove_cvref_t<Result>>();
        // The lambda keeps the member pointer. The object must be passed as the address of a T,
        // because the cast from void* can't adjust the address of a base.
        method.call = [operation](void* object, std::span<const Any> arguments) {
            return Call<Result, Args...>(static_cast<T*>(object), operation, arguments,
                                         std::index_sequence_for<Args...>());
        };
        return method;
    }

    // For a method with parameters (int, float), Is is 0, 1, and the call receives
    // Argument<int>(arguments[0]) and Argument<float>(arguments[1]). There must be at least as
    // many arguments as parameters.
    template <class Result, class... Args, class F, std::size_t... Is>
    static Any Call(T* object, F operation, [[maybe_unused]] std::span<const Any> arguments,
                    std::index_sequence<Is...>) {
        if constexpr (std::is_void_v<Result>) {
            (object->*operation)(Argument<Args>(arguments[Is])...);
            return {};
        } else {
            return Any((object->*operation)(Argument<Args>(arguments[Is])...));
        }
    }

    template <class Arg>
    static const auto& Argument(const Any& given) {
        if constexpr (std::is_same_v<Arg, Any>) {
            return given;
        } else {
            // The pointer from As is dereferenced at once, so the Any must hold a value of the
            // kept type. The result refers into that Any.
            return *given.template As<Any::KeptAs<Arg>>();
        }
    }

    /// Memory in place of an object, for calculating offsets. It is never read.
    static T* Placeholder() {
        // It has the size and alignment of a T, but no constructor runs, so even abstract classes
        // can be described.
        alignas(T) static char memory[sizeof(T)];
        return reinterpret_cast<T*>(memory);
    }
    static std::ptrdiff_t OffsetOf(const void* member) {
        return static_cast<const char*>(member) - reinterpret_cast<const char*>(Placeholder());
    }

    Type& type;
};

/// Sets the text form of a type that has no REFLECT, such as a std::shared_ptr to a sprite that layouts refer
/// to by name.
template <class T>
struct TextForm {
    TextForm(bool (*fromText)(void*, std::string_view), std::string (*toText)(const void*)) {
        // This changes the one description that TypeOf returns for T, so the text form applies
        // only once this constructor has run.
        auto& type = const_cast<Type&>(TypeOf<T>());
        type.fromText = fromText;
        type.toText = toText;
    }
};

/// Converts the value of an enumeration to its name, and back.
template <class T>
std::string_view NameOf(T value) {
    return TypeOf<T>().AsEnum()->NameOf(static_cast<std::int64_t>(value));
}
template <class T>
std::optional<T> ParseEnum(std::string_view name) {
    const auto value = TypeOf<T>().AsEnum()->Parse(name);
    return value ? std::optional(static_cast<T>(*value)) : std::nullopt;
}

#define REFLECT_JOIN_(a, b) a##b
#define REFLECT_JOIN(a, b) REFLECT_JOIN_(a, b)

// The specialization must be declared before the static object uses it. The definition comes last
// and without a body, so that the block after the macro becomes its body.
#define REFLECT(Class, ...)                                                                                  \
    template <>                                                                                              \
    void Reflection::Describe<Class>(Describer<Class> & type);                                               \
    static const Reflection::Registered<Class __VA_OPT__(, ) __VA_ARGS__> REFLECT_JOIN(registered,           \
                                                                                       __LINE__)(#Class);    \
    template <>                                                                                              \
    void Reflection::Describe<Class>([[maybe_unused]] Describer<Class> & type)

// Member macros receive only a name, so they take the class from the parameter, which must be
// called type.
#define REFLECT_CLASS std::remove_reference_t<decltype(type)>::Class

#define FIELD(name) type.AddField(#name, &REFLECT_CLASS::name)
#define METHOD(name) type.AddMethod(#name, &REFLECT_CLASS::name)
#define PROPERTY(name, get, set) type.template AddProperty<&REFLECT_CLASS::get, &REFLECT_CLASS::set>(#name)
#define REFLECT_VALUE(name) type.AddValue(#name, REFLECT_CLASS::name)
#define REFLECT_OPTIONAL(name) FIELD(name).Optional()

#define FIELDS(...) REFLECT_EACH(FIELD, __VA_ARGS__)
#define OPTIONAL(...) REFLECT_EACH(REFLECT_OPTIONAL, __VA_ARGS__)
#define METHODS(...) REFLECT_EACH(METHOD, __VA_ARGS__)
#define VALUES(...) REFLECT_EACH(REFLECT_VALUE, __VA_ARGS__)

// Applies a macro to each argument. The limit is about 340 arguments.
#define REFLECT_EACH(macro, ...) __VA_OPT__(REFLECT_AGAIN(REFLECT_STEP(macro, __VA_ARGS__)))
// REFLECT_STEP(FIELD, a, b) gives FIELD(a); and REFLECT_NEXT REFLECT_PAUSE()(FIELD, b). A macro
// can't expand within itself, so REFLECT_PAUSE delays the parentheses by one scan. The next scan
// sees REFLECT_NEXT()(FIELD, b) and continues with b.
#define REFLECT_STEP(macro, first, ...)                                                                      \
    macro(first);                                                                                            \
    __VA_OPT__(REFLECT_NEXT REFLECT_PAUSE()(macro, __VA_ARGS__))
#define REFLECT_NEXT() REFLECT_STEP
#define REFLECT_PAUSE() ()
// Every use of these macros scans the text once more. The five levels are used 1, 4, 16, 64 and
// 256 times, 341 in total, which sets the limit.
#define REFLECT_AGAIN(...) REFLECT_AGAIN4(REFLECT_AGAIN4(REFLECT_AGAIN4(REFLECT_AGAIN4(__VA_ARGS__))))
#define REFLECT_AGAIN4(...) REFLECT_AGAIN3(REFLECT_AGAIN3(REFLECT_AGAIN3(REFLECT_AGAIN3(__VA_ARGS__))))
#define REFLECT_AGAIN3(...) REFLECT_AGAIN2(REFLECT_AGAIN2(REFLECT_AGAIN2(REFLECT_AGAIN2(__VA_ARGS__))))
#define REFLECT_AGAIN2(...) REFLECT_AGAIN1(REFLECT_AGAIN1(REFLECT_AGAIN1(REFLECT_AGAIN1(__VA_ARGS__))))
#define REFLECT_AGAIN1(...) __VA_ARGS__
