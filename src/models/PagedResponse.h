#pragma once

#include "models/Pagination.h"
#include "models/ResponseData.h"

#include <optional>

/// The base class of lists that servers send in pages. PaginationLoader loads all pages.
class PagedResponse : public ResponseData {
public:
    std::optional<Pagination> pagination;
    /// The pagination under another name, which some servers use.
    std::optional<Pagination> metadata;

    const std::optional<Pagination>& GetPagination() const { return pagination ? pagination : metadata; }
    /// Whether another page follows.
    bool HasNext() const { return GetPagination() && GetPagination()->hasNext; }
};
