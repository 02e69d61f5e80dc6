#pragma once

#include <cstddef>
#include <cstdlib>
#include <new>

/// Counts what the whole program allocates, once one of its files includes this.
inline std::size_t allocations = 0;

// Weak, so that several files may include it, and not inlined, or the compiler takes malloc and delete for a
// mismatch.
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
