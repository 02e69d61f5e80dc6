#pragma once

#include "engine/core/Callback.h"
#include "engine/data/WideInt.h"

#include <string>
#include <vector>

/// Loads the genes of creatures of which only the ID is known. Combines requests that are made within a short
/// time. Available as Locator<GenesFetcher>:
///
///     Locator<GenesFetcher>::Instance()->RequestGenes(id, {this, &AvatarView::OnGenes});
///
/// GenesLoadedSignal reports the genes of every creature that was loaded.
class GenesFetcher : public Object {
public:
    using GenesCallback = Callback<const WideInt&>;

    GenesFetcher();

    /// Calls back immediately if the genes are known, or else when they arrive. After 15 seconds it calls
    /// back with 0.
    void RequestGenes(const std::string& vexoId, GenesCallback onGenes = {});
    void RequestGenes(int vexoId, GenesCallback onGenes = {});

    /// 0 if they aren't known.
    static WideInt GetKnownGenes(const std::string& vexoId);

private:
    struct Request {
        std::string vexoId;
        GenesCallback onGenes;
        double deadline; ///< in real time
    };

    void SendNextBatch();
    /// Calls back for all requests whose genes have arrived or whose time is up.
    void AnswerRequests();

    std::vector<std::string> toQueryGenes;
    std::vector<std::string> queryingGenes; ///< the IDs in the current request to the server
    std::vector<Request> requests;
};
