/*
 * Lists the fields of LoginData that reflection covers.
 */
#include "models/LoginData.h"

#include "engine/core/Reflect.h"

REFLECT(LoginData) {
    FIELDS(userId, accountToken, zemboId, zemboToken, identityAddress, secondaryAddress, gameToken);
}
