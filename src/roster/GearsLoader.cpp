/*
 * Connects the pagination loader to gears: names the store slice they are kept in and creates the
 * request for one page.
 */
#include "roster/GearsLoader.h"

#include "engine/core/Reflect.h"
#include "store/actions/ShopActions.h"
#include "store/slices/GearReducer.h"

REFLECT(GearsLoader, Component) {}

std::string GearsLoader::GetSliceName() const {
    return GearReducer::Name();
}

ActionPtr GearsLoader::FluxAction(int offset, int limit) {
    return StoreActions::Gear_GetList(offset, limit);
}
