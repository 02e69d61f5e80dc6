#pragma once

#include <vector>

/// The lengths of a list's entries. Finding the entry at a distance and changing a length take logarithmic
/// time, so they are fast in long lists too.
class ListLengths {
public:
    int GetCount() const { return static_cast<int>(lengths.size()); }
    /// Adds entries of this length at the end, or removes the last ones.
    void Resize(int count, float length);
    void AddFirst(int count, float length);

    float Get(int index) const { return lengths[static_cast<std::size_t>(index)]; }
    void Set(int index, float length);

    /// The distance from the list's start to this entry; the total length for the index after the last.
    double GetStart(int index) const;
    /// The entry at this distance from the start; the first or last if that's out of range.
    int Find(double distance) const;

private:
    void RebuildSums();

    std::vector<float> lengths;
    /// A binary indexed tree: sums[n] is the sum of the n & -n lengths that end with the nth, counted from 1.
    std::vector<double> sums;
};
