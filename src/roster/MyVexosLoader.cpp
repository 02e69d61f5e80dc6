/*
 * Supplies the requests for loading the player's Vexos page by page, with or without the player's
 * filter. FetchAll sets ignoresFilter, FluxAction reads it for each page, and Finish clears it.
 */
#include "roster/MyVexosLoader.h"

#include "content/creatures/FetchFightersJobs.h"
#include "engine/core/Reflect.h"
#include "models/LoginData.h"
#include "roster/VexoFilterQuery.h"
#include "store/actions/CreatureActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "store/slices/MyVexosReducer.h"

REFLECT(MyVexosLoader, Component) {}

std::string MyVexosLoader::GetSliceName() const {
    return MyVexosReducer::Name();
}

ActionPtr MyVexosLoader::FluxAction(int offset, int limit) {
    // This is a copy, so the two fields set below don't alter the player's own filter.
    VexoFilterQuery query = ignoresFilter ? VexoFilterQuery() : VexoFilterQuery::Instance();
    query.includeDelegate = true;
    query.clientID = GameServerAPI::Store()->GetLoginData()->userId;
    return StoreActions::GetMyVexos(query.ToJson(), offset, limit);
}

void MyVexosLoader::FetchAll(Listener onComplete) {
    // Changing the flag during a fetch would mix filtered and unfiltered pages.
    if (!IsFetching()) ignoresFilter = true;
    Fetch(std::move(onComplete));
}

void MyVexosLoader::Finish() {
    ignoresFilter = false;
    PaginationLoader::Finish();
}

void MyVexosLoader::OnPageLoaded(const DataPtr& page) {
    PaginationLoader::OnPageLoaded(page);
    if (!RemoteConfigRoot::Current().common.syncEquipmentWhenSyncVexos) return;
    std::vector<std::string> ids;
    // Requests the genes of this page's Vexos only.
    for (const VexoRecord& vexo : page->items) ids.push_back(std::to_string(vexo.id));
    std::make_shared<FetchFightersGenesJob>(std::move(ids))->Start();
}
