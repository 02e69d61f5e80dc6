/*
 * Lists the fields of the paging records that reflection covers.
 */
#include "models/PagedResponse.h"

#include "engine/core/Reflect.h"

REFLECT(Pagination) {
    FIELDS(offset, limit, hasNext);
}
REFLECT(PagedResponse) {
    FIELDS(pagination, metadata);
}
