#pragma once

#include "app/constants/CharacterClass.h"
#include "app/kit/SingletonComponent.h"

#include <memory>
#include <string>
#include <string_view>

class LocalSpriteSheetCache;
class SkeletonSpawner;
class SpriteTagMap;
struct Sprite;
struct StickerData;

/// The pictures that many screens share and find by an id that the server sends: an item, a rank, a mode.
/// They are listed in assets/views/VexoDefaultAssets.xml, and screens get them from UIHelper::Assets.
class DefaultAssets : public SingletonComponent<DefaultAssets> {
public:
    static constexpr SingletonAttribute singleton{.mode = SingletonCreateMode::LoadedFromResources,
                                                  .resourcesLoadPath = "views/VexoDefaultAssets"};
    using SpritePtr = std::shared_ptr<const Sprite>;

    /// Any reward: an achievement, an artifact, a gear, something from the shop, a currency or a chest.
    SpritePtr GetRewardSprite(std::string_view name) const;
    /// The empty sprite when there is none.
    SpritePtr GetChimeraAvatarSprite(std::string_view key) const;
    SpritePtr GetClass(CharacterClass one) const;
    SpritePtr GetSticker(const StickerData& sticker) const;
    /// The reward of a mini tournament of that kind for those points.
    SpritePtr GetMiniRewardSprite(const std::string& kind, int points) const;

    SpritePtr emptySprite; ///< nothing to be seen
    SpritePtr squareSprite;
    SpritePtr hpGreenSprite;
    SpritePtr hpRedSprite;
    SpritePtr favoriteOnSprite;
    SpritePtr favoriteOffSprite;
    SpritePtr cardBackSmallSprite;
    SpritePtr cardBackNormalSprite;
    SpritePtr iconFilterSprite;

    Ref<SkeletonSpawner> vexoSpawner;
    Ref<LocalSpriteSheetCache> localSpriteSheet; ///< stickers
    Ref<LocalSpriteSheetCache> guildAvatars;
    Ref<LocalSpriteSheetCache> rankSprites;
    Ref<LocalSpriteSheetCache> tierSprites;
    Ref<LocalSpriteSheetCache> homeTierSprites;
    Ref<LocalSpriteSheetCache> topSprites; ///< the best places, the first at 0
    Ref<LocalSpriteSheetCache> guildVexoStatuses;
    Ref<LocalSpriteSheetCache> playerAchievements;
    Ref<LocalSpriteSheetCache> artifacts;
    Ref<LocalSpriteSheetCache> miniTourIcons;
    Ref<LocalSpriteSheetCache> classIcons;
    Ref<LocalSpriteSheetCache> banners;
    Ref<LocalSpriteSheetCache> modeIcons;
    Ref<LocalSpriteSheetCache> gearIcons;
    Ref<SpriteTagMap> buffIcons;
    Ref<SpriteTagMap> shopIcons;
    Ref<SpriteTagMap> statIcons;
    Ref<SpriteTagMap> storeIcons;
    Ref<SpriteTagMap> currencyIcons;
    Ref<SpriteTagMap> chestIcons;
    Ref<SpriteTagMap> generalIcons;
    Ref<SpriteTagMap> chimeraAvatarSprites;

    std::string tipConfig; ///< the file with the tips that are read while a battle loads, JSON
    Ref<SpriteTagMap> tipAssets;
    Ref<SpriteTagMap> pveWorldAssets; ///< by the world's number
};
