/*
 * Fills those guild widgets that a layout has. SetupBase handles the common part, and Setup adds
 * the details of GuildData. The owner's name arrives separately, from a request or a
 * ProfileNameChanged signal; both are matched against ownerID, so SetupBase sets that first.
 * Pictures go through LoadPicture, which decides by the name whether to download a file or use one
 * of the client's own sprites.
 */
#include "ui/people/BaseGuildView.h"

#include "app/Main.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/CommonExtensions.h"
#include "config/ViewNames.h"
#include "content/BannersData.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/net/Address.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/CountryDictionary.h"
#include "localization/texts/GuildTexts.h"
#include "store/GameProfileStateCache.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/ViewDoor.h"
#include "ui/loading/RemoteSprite.h"

#include <fmt/format.h>

REFLECT(BaseGuildView, BaseUIView) {
    OPTIONAL(imgAvatar, imgBanner, iconVerified, tmpOwner, tmpName, tmpDescription, tmpType, tmpCountry,
             tmpFlag, tmpCountryAndFlag, tmpLevel, tmpCP, tmpMembers, tmpGP);
    METHODS(OnViewGuild);
}

using CommonExtensions::SetText;

void BaseGuildView::OnCreated() {
    SignalHub::Bind<ProfileNameChanged>(this, [this](const ProfileNameChanged& player) {
        // Ignores case, since the same address can be written with different capitals.
        if (Letters::EqualIgnoringCase(player.address, ownerID)) SetOwnerName(player.name);
    });
}

void BaseGuildView::SetupBase(const GameProfile::Guild& guild) {
    id = guild.id;
    ownerID = guild.ownerID;
    SetText(tmpName, guild.name);
    SetText(tmpOwner, ownerID); // until the name is known
    // The lambda keeps its own copy of the owner, because ownerID is overwritten by the next
    // SetupBase.
    const auto takeName = [this, owner = ownerID](const std::string& name) {
        if (owner == ownerID) SetOwnerName(name); // the view may show another guild by now
    };
    // The name is requested only if there is a label to show it.
    if (tmpOwner) GameProfileStateCache::Instance()->GetProfileNameAsync(ownerID, {this, takeName});
    LoadAvatar(imgAvatar, guild.avatar);
    LoadBanner(imgBanner, guild.banner);
    if (!AccountMode::IsWeb3Mode()) GetObject()->SetActive(false); // other accounts have no guilds
}

void BaseGuildView::Setup(const GuildData& guild) {
    SetupBase(guild);
    CommonExtensions::SetActive(iconVerified, guild.verified);
    SetText(tmpDescription, guild.description);
    SetText(tmpType, guild.passwordRequired
                         ? fmt::format("<color=danger-dark>{}</color>", LocText::Guild::Private())
                         : fmt::format("<color=positive-dark>{}</color>", LocText::Guild::Open()));
    SetText(tmpLevel, LocText::Guild::Level({guild.level}));
    SetText(tmpCP, guild.cp);
    SetText(tmpGP, guild.gp);
    // 30 members with a limit of 50 give "30/50".
    SetText(tmpMembers, fmt::format("{}/{}", guild.memberCounts, guild.memberLimits));
    // An unknown code gives null. The texts are still set, so that nothing of the previous guild's
    // country remains.
    const Country* country = CountryDictionary::FindByISO(guild.countryCode);
    const std::string flag = country ? country->Emoji : "";
    const std::string name = country ? country->GetShortName() : "";
    SetText(tmpCountry, name);
    SetText(tmpFlag, flag);
    SetText(tmpCountryAndFlag, flag + " " + name);
}

void BaseGuildView::SetOwnerName(const std::string& name) {
    SetText(tmpOwner, name);
}

void BaseGuildView::OnViewGuild() {
    // In a battle, the page would cover the fight, and open other screens that only work at home.
    if (!Main::IsInHome()) return;
    ViewDoor::OpenPage(ViewNames::Guild, id);
}

/// Shows a file that belongs to a guild, or one of the client's own pictures.
static void LoadPicture(Image* image, const std::string& name, const std::string& folder,
                        const LocalSpriteSheetCache& sprites, const std::string& spriteName) {
    // The name alone decides. An empty one is not looked up among the sprites but clears the image
    // below.
    if (GetBannerType(name) == BannerType::guild) {
        // The folder may be configured with or without a final slash; "a/b" and "a/b/" both lead
        // to "a/b/name".
        const char* const slash = folder.ends_with('/') ? "" : "/";
        // Only the name is escaped, as a single part of the path; the slashes of the folder have
        // to stay.
        RemoteSprite::Load(image, folder + slash + Address::EscapePathPart(name));
    } else {
        // Show also gives up a guild's picture that is still being downloaded for this image, so
        // it can't replace this one later.
        RemoteSprite::Show(image, name.empty() ? nullptr : sprites.GetSprite(spriteName));
    }
}

void BaseGuildView::LoadAvatar(Image* image, const std::string& name) {
    // An avatar's name serves both as the file's name and as the sprite's name.
    LoadPicture(image, name, RemoteConfigRoot::Current().guild.avatarUrl, *UIHelper::Assets().guildAvatars,
                name);
}

void BaseGuildView::LoadBanner(Image* image, const std::string& name) {
    // For banners the two names can differ, so BannersData supplies the sprite's, while the file
    // is still found by the banner's own name.
    LoadPicture(image, name, RemoteConfigRoot::Current().guild.bannerUrl, *UIHelper::Assets().banners,
                BannersData::GetSpriteName(name));
}
