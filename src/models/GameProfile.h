#pragma once

#include "engine/data/Date.h"
#include "models/BannerType.h"
#include "models/StickerData.h"

#include <optional>
#include <string>
#include <vector>

/// What players choose for their profile.
struct ProfileChoice {
    std::string name;
    std::optional<int> favouriteVexo;
    std::string banner;
    BannerType bannerType = BannerType::user;
    /// The creator's code that the player supports.
    std::string usingReferral;
    /// The achievement that others see first.
    std::string selectedAchievement;

    /// The guild's banner only hides the player's own one.
    void SetBanner(const std::string& id);
};

/// A player as others see them.
struct GameProfile : ProfileChoice {
    struct Guild {
        std::string id;
        std::string name;
        std::string ownerID;
        std::string avatar;
        std::string banner;
    };
    struct Achievement {
        std::string id;
        std::string category;
        int rank = 0;

        // In the player's language
        std::string GetName() const;
        std::string GetDesc() const;
    };
    struct Sticker : StickerData {
        bool isActive = false;
    };

    /// A wallet's address, "0x" and 40 characters.
    std::string clientID;
    Guild guild;
    std::vector<Achievement> achievements;
    std::vector<Sticker> stickers;
    /// The player's own creator's code.
    std::string ownedReferral;
    /// When `usingReferral` was last changed.
    Date referredAt;
    std::string primaryAddress;
    std::string secondaryAddress;
    Date updatedAt;

    bool IsOutdated(int timeout) const;
    /// The selected one, or else the first; none without any.
    const Achievement* GetFavoriteAchievement() const;
};
