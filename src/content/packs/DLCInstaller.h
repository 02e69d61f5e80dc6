#pragma once

#include "content/packs/DLCManager.h"
#include "engine/core/Callback.h"
#include "engine/core/Task.h"

struct ApiError;

/// Installs content packs on the device, one after the other: first their tables, then the catalogue of their
/// files, then the files themselves. Doesn't download anything again that is already there.
class DLCInstaller : public Object {
public:
    /// The user interface of an installation.
    struct Face {
        /// Whether to install the large pictures rather than the small ones.
        virtual bool IsHighQuality() const { return true; }
        virtual void ShowPack(const std::string& text) = 0;
        /// `progress` goes from 0 to 1.
        virtual void ShowStep(const std::string& text, float progress) = 0;
        /// `retry` may be called at any later time, or never.
        virtual void OnTrouble(const ApiError& error, Callback<> retry) = 0;

    protected:
        ~Face() = default;
    };

    explicit DLCInstaller(Face& face)
        : face(face) {}

    /// Ends when all packs are installed. Retries silently after the first two failures. After each further
    /// one, calls OnTrouble and waits for `retry`.
    Task<> Install(std::vector<DLCManager::MetaPtr> packs);

private:
    struct Step {
        Task<> (DLCInstaller::*work)(DLCManager::MetaPtr);
        const char* failure; ///< the start of its error messages
    };

    /// Repeats a step until it succeeds.
    Task<> RunUntilSuccess(Step step, DLCManager::MetaPtr pack);
    Task<> InitAssetCatalog(DLCManager::MetaPtr);
    /// Adds all files that can be loaded, and throws if others fail. Once steps have failed `silentRetries`
    /// times in total, failed files that the game can run without are skipped instead.
    Task<> FetchDynamicData(DLCManager::MetaPtr pack);
    Task<> LoadAddressableCatalog(DLCManager::MetaPtr pack);
    Task<> DownloadResources(DLCManager::MetaPtr);

    static constexpr int silentRetries = 2;

    Face& face;
    int retryCount = 0;
    std::vector<std::string> labels; ///< of all packs that have been installed so far
};
