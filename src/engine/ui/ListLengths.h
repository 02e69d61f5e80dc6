#pragma once

#include <vector>

/// The lengths of a list's entries, one after another. Finding a place and changing a length take the same
/// few steps in a list of five thousand as in one of fifty.
class ListLengths {
public:
    int GetCount() const { return static_cast<int>(lengths.size()); }
    /// Adds entries of this length at the end, or drops the last ones.
    void Resize(int count, float length);
    void AddFirst(int count, float length);

    float Get(int index) const { return lengths[static_cast<std::size_t>(index)]; }
    void Set(int index, float length);

    /// Where an entry begins. The one after the last begins at the length of all.
    double GetStart(int index) const;
    /// The entry at a distance from the beginning; beyond the ends the first or the last.
    int Find(double distance) const;

private:
    void RebuildSums();

    std::vector<float> lengths;
    /// A binary indexed tree: number n, from 1, holds the sum of the n & -n entries that end with the nth.
    std::vector<double> sums;
};
