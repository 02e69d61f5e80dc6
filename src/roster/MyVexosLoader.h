#pragma once

#include "models/creatures/MyVexosData.h"
#include "store/PaginationLoader.h"

/// Loads the Vexos that the player can use and that match their filter: MyVexosLoader::Instance()->Fetch().
class MyVexosLoader : public PaginationLoader<MyVexosLoader, MyVexosData> {
public:
    /// Ignores the player's filter, unless a fetch with the filter is already running.
    void FetchAll(Listener onComplete = {});

protected:
    std::string GetSliceName() const override;
    ActionPtr FluxAction(int offset, int limit) override;
    void OnPageLoaded(const DataPtr& page) override;
    void Finish() override;

private:
    bool ignoresFilter = false;
};
