#pragma once

#include "app/kit/Locator.h"
#include "content/creatures/GenesFetcher.h"
#include "engine/core/Clock.h"
#include "engine/core/Later.h"
#include "localization/LocText.h"
#include "store/PaginationLoader.h"

#include <algorithm>

/// Loads a list of lent creatures, and the genes of those that aren't known yet. Finishes when all creatures
/// can be shown, or after 20 seconds. `id` is the field with a creature's ID.
template <class T, class Data, auto id>
class LentVexosLoader : public PaginationLoader<T, Data> {
    using Base = PaginationLoader<T, Data>;

protected:
    void OnPageLoaded(const typename Base::DataPtr& page) override {
        Base::OnPageLoaded(page);
        auto* fetcher = Locator<GenesFetcher>::Instance();
        for (const auto& creature : page->items) {
            if (fetcher) fetcher->RequestGenes(creature.*id);
        }
    }

    void Finish() override {
        constexpr double maxWait = 20;
        deadline = Clock::RealTime() + maxWait;
        GameServerAPI::RegisterStateChangeEvent<Data>(this, &LentVexosLoader::FinishIfComplete);
        Later::Call(Until([end = deadline] { return Clock::RealTime() >= end; }),
                    {this, &LentVexosLoader::FinishIfComplete});
        FinishIfComplete(); // all genes may be known already
    }

private:
    /// Called whenever the slice changes. Its reducer sets a creature's `vexo` once the genes have arrived.
    void FinishIfComplete() {
        if (deadline == 0) return; // isn't waiting for genes
        const bool isComplete =
            std::ranges::all_of(this->GetData()->items, [](const auto& one) { return one.vexo.has_value(); });
        if (!isComplete && Clock::RealTime() < deadline) return;
        deadline = 0;
        GameServerAPI::UnregisterStateChangeEvent<Data>(this, &LentVexosLoader::FinishIfComplete);
        if (!isComplete) this->Tell(LocText::Get("locid.vexo.genes.late", "Timeout wait for Vexo genes"));
        Base::Finish();
    }

    /// In real time; 0 while the loader isn't waiting for genes.
    double deadline = 0;
};
