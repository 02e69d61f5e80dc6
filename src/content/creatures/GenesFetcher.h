#pragma once

#include "engine/core/Callback.h"
#include "engine/data/WideInt.h"

#include <string>
#include <vector>

/// Brings the genes of creatures of which only the id is known. Wishes that come together travel together.
/// Views find it as Locator<GenesFetcher>:
///
///     Locator<GenesFetcher>::Instance()->RequestGenes(id, {this, &AvatarView::OnGenes});
///
/// Whoever wants to hear of every creature listens to the GenesLoadedSignal.
class GenesFetcher : public Object {
public:
    using GenesCallback = Callback<const WideInt&>;

    GenesFetcher();

    /// Calls back at once with genes that are known, and after 15 seconds with 0 when they never came.
    void RequestGenes(const std::string& vexoId, GenesCallback onGenes = {});
    void RequestGenes(int vexoId, GenesCallback onGenes = {});

    /// 0 while they aren't known.
    static WideInt GetKnownGenes(const std::string& vexoId);

private:
    struct Request {
        std::string vexoId;
        GenesCallback onGenes;
        double deadline; ///< In real time.
    };

    void SendNextBatch();
    /// Calls those back whose genes are there, and those who have waited too long.
    void AnswerRequests();

    std::vector<std::string> toQueryGenes;
    std::vector<std::string> queryingGenes; ///< The last that were asked for.
    std::vector<Request> requests;
};
