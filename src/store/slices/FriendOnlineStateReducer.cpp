/*
 * Contains only the SLICE line, since Next is defined inline in its class.
 */
#include "store/slices/FriendOnlineStateReducer.h"

SLICE(FriendOnlineStateReducer, GetFriendsOnline);
