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
    /// The code of the creator whom the player supports.
    std::string usingReferral;
    /// The achievement that others see first.
    std::string selectedAchievement;

    /// Selects a banner. Selecting the guild's banner leaves `banner`, the player's own one, unchanged.
    void SetBanner(const std::string& id);
};

/// A player's public profile.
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

    /// The player's id, which is the address of a wallet: "0x" and 40 hex digits.
    std::string clientID;
    Guild guild;
    std::vector<Achievement> achievements;
    std::vector<Sticker> stickers;
    /// The code with which others can support this player as a creator.
    std::string ownedReferral;
    /// When `usingReferral` was last changed.
    Date referredAt;
    std::string primaryAddress;
    std::string secondaryAddress;
    Date updatedAt;

    bool IsOutdated(int timeout) const;
    /// The selected achievement, or else the first; null if there are none.
    const Achievement* GetFavoriteAchievement() const;
};
