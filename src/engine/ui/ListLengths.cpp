#include "engine/ui/ListLengths.h"

#include <algorithm>
#include <bit>

void ListLengths::Resize(int count, float length) {
    lengths.resize(static_cast<std::size_t>(std::max(count, 0)), length);
    RebuildSums();
}

void ListLengths::AddFirst(int count, float length) {
    lengths.insert(lengths.begin(), static_cast<std::size_t>(std::max(count, 0)), length);
    RebuildSums();
}

void ListLengths::RebuildSums() {
    // A binary indexed tree, also known as a Fenwick tree: each sum is complete when the loop reaches it, and
    // is then added to its parent, the next one that includes it.
    sums.assign(lengths.size() + 1, 0);
    for (std::size_t n = 1; n < sums.size(); ++n) {
        sums[n] += static_cast<double>(lengths[n - 1]);
        const std::size_t parent = n + (n & -n);
        if (parent < sums.size()) sums[parent] += sums[n];
    }
}

void ListLengths::Set(int index, float length) {
    const auto place = static_cast<std::size_t>(index);
    const double change = static_cast<double>(length) - static_cast<double>(lengths[place]);
    lengths[place] = length;
    for (std::size_t n = place + 1; n < sums.size(); n += n & -n) sums[n] += change;
}

double ListLengths::GetStart(int index) const {
    double sum = 0;
    for (auto n = static_cast<std::size_t>(index); n > 0; n -= n & -n) sum += sums[n];
    return sum;
}

int ListLengths::Find(double distance) const {
    // Walks down the binary indexed tree, counting the entries that end before this distance. With `before`
    // entries counted, sums[before + step] is the length of the next `step` ones.
    std::size_t before = 0;
    for (std::size_t step = std::bit_floor(lengths.size()); step > 0; step /= 2) {
        const std::size_t next = before + step;
        if (next >= sums.size() || sums[next] > distance) continue;
        before = next;
        distance -= sums[next];
    }
    return std::clamp(static_cast<int>(before), 0, std::max(0, GetCount() - 1));
}
