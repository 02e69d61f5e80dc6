/*
 * Turns a search answer into a response object through the reflected fields, and gives null when
 * filling them fails.
 */
#include "models/creatures/QueryVexosResponse.h"

#include "app/util/JsonUtil.h"
#include "engine/core/Reflect.h"

REFLECT(QueryVexosResponse) {
    FIELDS(totalVexos, vexos);
}

std::shared_ptr<QueryVexosResponse> QueryVexosResponse::FromJson(const Json& answer) {
    const auto response = std::make_shared<QueryVexosResponse>();
    return JsonRecord::Fill(*response, answer, JsonUtil::GameJsonConverters) ? response : nullptr;
}
