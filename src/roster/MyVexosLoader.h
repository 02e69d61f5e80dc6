#pragma once

#include "models/creatures/MyVexosData.h"
#include "store/PaginationLoader.h"

/// Reads all Vexos that the player may field and that his filter lets through:
/// MyVexosLoader::Instance()->Fetch().
class MyVexosLoader : public PaginationLoader<MyVexosLoader, MyVexosData> {
public:
    /// Also those that his filter holds back. Joins a fetch that is under way, whichever it is.
    void FetchAll(Listener onComplete = {});

protected:
    std::string GetSliceName() const override;
    ActionPtr FluxAction(int offset, int limit) override;
    void OnPageLoaded(const DataPtr& page) override;
    void Finish() override;

private:
    bool ignoresFilter = false;
};
