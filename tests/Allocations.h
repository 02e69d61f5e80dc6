#pragma once

#include <cstddef>
#include <cstdlib>
#include <new>

/// The number of times that the program has called `new`. Counts all of its files if at least one of them
/// includes this header.
inline std::size_t allocations = 0;

// Weak, so that several files can include this header. Not inlined, because the compiler would then warn that
// memory from `malloc` is passed to `delete`.
[[gnu::noinline, gnu::weak]] void* operator new(std::size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline, gnu::weak]] void* operator new(std::size_t size, const std::nothrow_t&) noexcept {
    ++allocations;
    return std::malloc(size);
}
[[gnu::noinline, gnu::weak]] void operator delete(void* memory) noexcept {
    std::free(memory);
}
[[gnu::noinline, gnu::weak]] void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}
