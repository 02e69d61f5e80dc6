/*
 * Defines the store's getter and the factory function for the shop slice.
 */
#include "store/slices/ShopDataReducer.h"

SLICE(ShopDataReducer, GetShopData);
