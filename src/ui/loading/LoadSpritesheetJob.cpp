/*
 * Bakes sprite caches from remote sheets in two jobs. The first one passes the sheet descriptions
 * of a config group to SpriteSheetManager; BakeSheets then looks sheets up by name, starts their
 * textures together, waits for them and bakes one cache. The battle job loads no descriptions
 * itself and relies on those already known. Both jobs end up replacing the ISpriteSheetCache in
 * the Locator, but only the first also hands icons to DefaultAssets.
 */
#include "ui/loading/LoadSpritesheetJob.h"

#include "app/Main.h"
#include "app/kit/Locator.h"
#include "content/DataHub.h"
#include "content/packs/DynamicConfigManager.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "content/sprites/SpriteSheetCache.h"
#include "content/sprites/SpriteSheetManager.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Sprite.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

namespace {

// The prefix of the config group and of the sheet ids, as in "vexo-vintrel/ui".
constexpr const char* pack = "vexo-vintrel";

/// The members of DefaultAssets to which the icons "rank/…", "artifacts/…" and so on are added.
const std::map<std::string, Ref<LocalSpriteSheetCache> DefaultAssets::*, std::less<>> iconLists = {
    {"rank", &DefaultAssets::rankSprites},
    {"artifacts", &DefaultAssets::artifacts},
    {"top", &DefaultAssets::topSprites},
    {"guild-vexo-statuses", &DefaultAssets::guildVexoStatuses},
    {"guild-avatars", &DefaultAssets::guildAvatars},
    {"home-tier", &DefaultAssets::homeTierSprites},
    {"mini-tour-icons", &DefaultAssets::miniTourIcons},
    {"tier", &DefaultAssets::tierSprites},
    {"player-achievements", &DefaultAssets::playerAchievements},
    {"gear-icons", &DefaultAssets::gearIcons},
    {"mode-icons", &DefaultAssets::modeIcons},
    {"class-icons", &DefaultAssets::classIcons},
    {"banner", &DefaultAssets::banners}};

using Loading = Task<std::shared_ptr<Texture>>;

/// Returns null and logs a warning if the texture isn't loaded.
std::shared_ptr<Texture> GetLoadedTexture(const std::string& name, const Loading& loading) {
    try {
        // An exception from GetResult ends in the catch below, so one failed texture doesn't keep
        // the others from being baked.
        if (loading.IsDone()) return loading.GetResult();
        Log::Warning("Skipped sprite sheet {}: it takes too long to load", name);
    } catch (const std::exception& error) {
        Log::Warning("Can't load sprite sheet {}: {}", name, error.what());
    }
    return nullptr;
}

// Wraps a texture that DataHub already has in a finished task, so that BakeSheets can treat both
// cases alike.
Loading LoadTexture(const std::string& name) {
    const std::string address = "addressable://vintrel_spritesheets/" + name;
    const auto known = DataHub::Get<Texture>(address);
    constexpr bool isCache = true;
    if (!known) return DataHub::LoadDataAsync<Texture>(address, isCache);
    // Already loaded, so the task has ended before it is returned.
    const TaskSource<std::shared_ptr<Texture>> loaded;
    loaded.Finish(known);
    return loaded.GetTask();
}

Task<std::shared_ptr<SpriteSheetCache>> BakeSheets(std::vector<std::string> names) {
    std::vector<std::shared_ptr<const SpriteSheetInfo>> sheets;
    std::vector<std::pair<std::string, Loading>> loadings;
    for (const std::string& name : names) {
        const auto sheet = SpriteSheetManager::GetSheetInfo(std::string(pack) + "/" + name);
        // A sheet without a description is left out, and the others are still baked.
        if (!sheet) continue;
        sheets.push_back(sheet);
        for (const auto& texture : sheet->textures)
            loadings.emplace_back(texture.textureName, LoadTexture(texture.textureName));
    }
    // All textures share this deadline. They load side by side, so the whole wait takes about 15
    // seconds at most, not 15 for each.
    const double deadline = Clock::RealTime() + 15; // in seconds
    const auto isRunning = [](const auto& loading) { return !loading.second.IsDone(); };
    while (std::ranges::any_of(loadings, isRunning) && Clock::RealTime() < deadline) co_await NextFrame();

    std::map<std::string, std::shared_ptr<Texture>> textures;
    // Runs only after the wait, because a texture that isn't done by now is entered as null. The
    // map is keyed by name, so a texture that two sheets use becomes a single entry.
    for (const auto& [name, loading] : loadings) textures[name] = GetLoadedTexture(name, loading);
    auto cache = std::make_shared<SpriteSheetCache>();
    cache->BakeSprites(sheets, textures);
    co_return cache;
}

void AddIcons(const SpriteSheetCache& cache) {
    DefaultAssets& assets = UIHelper::Assets();
    for (const auto& sprite : cache.GetSprites("ui")) {
        // Icons are named "list/icon". Other sprites have longer or shorter names.
        if (std::ranges::count(sprite->name, '/') != 1) continue;
        // For "rank/gold", slash is 4: the list is "rank", and the icon is added as "gold".
        const std::size_t slash = sprite->name.find('/');
        const auto list = iconLists.find(sprite->name.substr(0, slash));
        // A first part that isn't in iconLists belongs to no icon list, so the sprite stays in the
        // cache only.
        if (list == iconLists.end()) continue;
        // The arrow binds tighter than the member access, so this reads the field of assets that
        // the table entry points to.
        const Ref<LocalSpriteSheetCache>& icons = assets.*list->second;
        icons->AddRemoteSprite(sprite, sprite->name.substr(slash + 1));
    }
}

} // namespace

Routine LoadSpritesheetJob::ExecuteCoroutine() {
    // Has to come before BakeSheets, which skips sheets that SpriteSheetManager can't find.
    for (const auto& [name, text] :
         DynamicConfigManager::GetAllFileInGroup(std::string(pack) + "/spritesheets-atlas"))
        SpriteSheetManager::LoadSheet(*text, pack);
    const auto baking = BakeSheets({"card-base", "card-base-v2", "card-small", "ui"});
    const std::shared_ptr<SpriteSheetCache> cache = co_await baking;
    // Published even if some textures were skipped, so the game goes on with the sprites there
    // are.
    Locator<ISpriteSheetCache>::Set(std::shared_ptr<ISpriteSheetCache>(cache));
    AddIcons(*cache);
    Main::Log("LoadSpritesheetJob");
}

Routine LoadBattleSpritesheetJob::ExecuteCoroutine() {
    // Bakes a new cache with "battle-field" added instead of extending the earlier one. Textures
    // that DataHub still holds aren't loaded again.
    const auto baking = BakeSheets({"card-base", "card-base-v2", "card-small", "ui", "battle-field"});
    const std::shared_ptr<SpriteSheetCache> cache = co_await baking;
    const auto all = std::make_shared<MultiSpriteSheetCache>();
    // This object belongs to DefaultAssets and has to live as long as the combined cache is in
    // use.
    const ISpriteSheetCache* local = UIHelper::Assets().localSpriteSheet.Get();
    // Shares the ownership of nothing, so it never deletes `local`.
    const std::shared_ptr<const ISpriteSheetCache> notOwned(std::shared_ptr<void>(), local);
    all->childs = {cache, notOwned};
    Locator<ISpriteSheetCache>::Set(std::shared_ptr<ISpriteSheetCache>(all));
}
