/*
 * Registers withdrawals, their statuses and the list that holds them for reflection, under the
 * names of the members.
 */
#include "models/economy/WithdrawHistoryData.h"

#include "engine/core/Reflect.h"

REFLECT(WithdrawStatus) {
    VALUES(pending, in_auditing, ready, rejected, claimed);
}
REFLECT(WithdrawData) {
    FIELDS(itemId, quantity, status, recipientAddress, tokenAddress, signatureValidFrom, signedTotal, nonce,
           signature);
}
REFLECT(WithdrawHistoryData) {
    FIELDS(items);
}
