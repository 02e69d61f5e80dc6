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

/// The pictures that many screens share, such as those of items, ranks and modes. They are found by the IDs
/// that servers send. assets/views/VexoDefaultAssets.xml lists them, and UIHelper::Assets returns them.
class DefaultAssets : public SingletonComponent<DefaultAssets> {
public:
    static constexpr SingletonAttribute singleton{.mode = SingletonCreateMode::LoadedFromResources,
                                                  .resourcesLoadPath = "views/VexoDefaultAssets"};
    using SpritePtr = std::shared_ptr<const Sprite>;

    /// Finds the picture of any reward: achievement, artifact, gear, shop item, currency or chest.
    SpritePtr GetRewardSprite(std::string_view name) const;
    /// Returns the empty sprite if there is none for this key.
    SpritePtr GetChimeraAvatarSprite(std::string_view key) const;
    SpritePtr GetClass(CharacterClass one) const;
    SpritePtr GetSticker(const StickerData& sticker) const;
    /// Returns the picture of the reward that this kind of mini tournament gives for this number of points.
    SpritePtr GetMiniRewardSprite(const std::string& kind, int points) const;

    SpritePtr emptySprite; ///< transparent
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
    Ref<LocalSpriteSheetCache> topSprites; ///< for the top places, starting at 0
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

    std::string tipConfig; ///< the JSON file with the tips shown while a battle loads
    Ref<SpriteTagMap> tipAssets;
    Ref<SpriteTagMap> pveWorldAssets; ///< by world number
};
