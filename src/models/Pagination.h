#pragma once

/// Which part of a long list a page is.
struct Pagination {
    int offset = 0;
    int limit = 0;
    /// Another page follows.
    bool hasNext = false;

    bool HasPrevious() const { return limit >= 1 && offset >= limit; }
};
