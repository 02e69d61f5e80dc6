#pragma once

/// Says which part of a list a page contains.
struct Pagination {
    int offset = 0;
    int limit = 0;
    /// Whether another page follows.
    bool hasNext = false;

    bool HasPrevious() const { return limit >= 1 && offset >= limit; }
};
