#pragma once

#include "content/packs/DLCManager.h"
#include "engine/core/Callback.h"
#include "engine/core/Task.h"

struct ApiError;

/// Brings content packs onto the device, one after the other: their tables, the catalogue of their files, and
/// the files themselves. What is there already isn't fetched again.
class DLCInstaller : public Object {
public:
    /// Whoever shows the work.
    struct Face {
        /// Whether to take the large pictures.
        virtual bool IsHighQuality() const { return true; }
        virtual void ShowPack(const std::string& text) = 0;
        /// `progress` is from 0 to 1.
        virtual void ShowStep(const std::string& text, float progress) = 0;
        /// `retry` may be called at any time later, or never.
        virtual void OnTrouble(const ApiError& error, Callback<> retry) = 0;

    protected:
        ~Face() = default;
    };

    explicit DLCInstaller(Face& face)
        : face(face) {}

    /// Ends when all are installed. What fails is tried twice again, then the face decides.
    Task<> Install(std::vector<DLCManager::MetaPtr> packs);

private:
    struct Step {
        Task<> (DLCInstaller::*work)(DLCManager::MetaPtr);
        const char* failure; ///< how its errors begin
    };

    /// Does a step until it succeeds.
    Task<> RunUntilSuccess(Step step, DLCManager::MetaPtr pack);
    Task<> InitAssetCatalog(DLCManager::MetaPtr);
    /// All files that can be had, whichever fail. The game can do without some.
    Task<> FetchDynamicData(DLCManager::MetaPtr pack);
    Task<> LoadAddressableCatalog(DLCManager::MetaPtr pack);
    Task<> DownloadResources(DLCManager::MetaPtr);

    static constexpr int silentRetries = 2;

    Face& face;
    int retryCount = 0;
    std::vector<std::string> labels; ///< of all packs so far
};
