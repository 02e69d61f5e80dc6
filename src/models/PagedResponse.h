#pragma once

#include "models/Pagination.h"
#include "models/ResponseData.h"

#include <optional>

/// The base of lists that the server gives out in pages; PaginationLoader fetches them all.
class PagedResponse : public ResponseData {
public:
    std::optional<Pagination> pagination;
    /// Where some servers put it.
    std::optional<Pagination> metadata;

    const std::optional<Pagination>& GetPagination() const { return pagination ? pagination : metadata; }
    /// Whether there is more to come.
    bool HasNext() const { return GetPagination() && GetPagination()->hasNext; }
};
