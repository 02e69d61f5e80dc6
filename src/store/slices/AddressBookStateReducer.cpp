/*
 * Ties the address book's reducer to the store's GetAddressBook through the SLICE macro.
 */
#include "store/slices/AddressBookStateReducer.h"

SLICE(AddressBookStateReducer, GetAddressBook);
